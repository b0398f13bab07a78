"""The two lists of what the store sells."""
import tomllib

from source import NUMBER, Record, enumeration


def product(name, source, english):
    fields = {"productName": english.get(name, [""])[0], "productID": name,
              "productType": "NonConsumable" if source.get("lasts", bool, False) else "Consumable",
              "price": source.get("price", NUMBER), "standardUiPosition": -1,
              "premiumCurrency": source.get("gems", int, 0), "freemiumCurrency": source.get("coins", int, 0),
              "chestId": source.word("chest", enumeration("ChestType"), ""), "avatars": source.list("avatars", int, []),
              "specialGrant": "legendary" if source.get("legendary", bool, False) else ""}
    return {field: value for field, value in fields.items() if value}


def expand(content, design, texts):
    source = Record.read(content / "shop/products.toml", content)
    english = tomllib.loads((content / "texts/shop.toml").read_text(encoding="utf-8"))["General"]
    products = [product(name, each, english) for name, each in source.record("product").named().items()]
    for position, each in enumerate(products):
        each["standardUiPosition"] = position
    source.finish()
    return {"bundles/data/IapData.json": {"iapData": products}}
