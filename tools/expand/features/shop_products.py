"""Generates the two lists of products that the store sells."""
import datetime

from source import NUMBER, Record, enumeration, read


def product(name, source, english):
    fields = {"productName": english.get(name, [""])[0], "productID": name,
              "productType": "NonConsumable" if source.get("lasts", bool, False) else "Consumable",
              "price": source.get("price", NUMBER), "standardUiPosition": -1,
              "premiumCurrency": source.get("gems", int, 0), "freemiumCurrency": source.get("coins", int, 0),
              "chestId": source.word("chest", enumeration("ChestType"), ""), "avatars": source.list("avatars", int, []),
              "specialGrant": "legendary" if source.get("legendary", bool, False) else ""}
    return {field: value for field, value in fields.items() if value}


def ticks(day):
    return (day - datetime.date(1, 1, 1)).days * 24 * 3600 * 10_000_000


def sale(name, source, english):
    hourly, collection = source.get("hourly", bool, False), source.get("collection", str, "")
    fields = product(name, source, english) | {
        "isSaleItem": True, "saleValue": source.get("value", NUMBER), "saleGraphic": source.get("banner", int),
        "popupOffer": source.get("popup", bool, True), "priority": source.get("priority", int, 0),
        "reqTrophies": source.get("trophies", int, 0), "popupAfterHours": source.get("waits", int, 168),
        "saleActiveMinutes": 60 * source.get("hours", int, 24), "showChestAsItems": source.get("unpacked", bool, False),
        "popupNextSession": True,
        "promoString": english.get(name + ".Desc", [""])[0]}
    # Only sale items with a position can become the hourly sale, which ignores dates and trophies.
    fields |= {"standardUiPosition": 0, "abtest": 1} if hourly else {"showAllArenas": True}
    if "group" in source:
        fields |= {"saleGroup": source.get("group", str), "saleGroupNameAsBanner": True}
    if collection:
        fields |= {"saleCollection": collection, "collectionBunch": 1, "maxSalePurchases": -1}
    if "from" in source or "until" in source:
        fields |= {"startDateTicks": ticks(source.get("from", datetime.date)),
                   "endDateTicks": ticks(source.get("until", datetime.date)),
                   "uniqueID": name, "allowRepeat": True, "skipOfferedCheck": True}
    return fields


def expand(content, design, texts):
    source = Record.read(content / "shop/products.toml", content)
    english = read(content, "texts/shop.toml")["General"]
    products = [product(name, each, english) for name, each in source.record("product").named().items()]
    for position, each in enumerate(products):
        each["standardUiPosition"] = position
    sales = [sale(name, each, english) for name, each in source.record("sale").named().items()]
    source.finish()
    return {"bundles/data/IapData.json": {"iapData": products + [each for each in sales if "allowRepeat" not in each]},
            "bundles/data/AdditionalIAPItems.json": {"iapData": [each for each in sales if "allowRepeat" in each]}}
