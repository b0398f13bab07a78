"""Expands content/texts, where a feature has one file for all languages, into a file for each database and language."""
import re
from xml.sax.saxutils import quoteattr

from design import LANGUAGES
from source import Mistake, hint, read

FILE_PREFIXES = {"General": "strings", "Tutorial": "Tut", "Data": "Data", "Quests": "Quests", "Notes": "Notes",
                 "SpecialEvents": "SpecialEvents"}


def xml(texts):
    lines = "".join(f"    <string name={quoteattr(tag)} text={quoteattr(text)}/>\n" for tag, text in texts.items())
    return f'<?xml version="1.0" encoding="utf-8"?>\n<texts>\n{lines}</texts>\n'


class Texts:
    def __init__(self, content):
        self.databases = {name: {} for name in FILE_PREFIXES}
        self.origins = {}
        for path in sorted((content / "texts").glob("*.toml")):
            origin = f"content/texts/{path.name}"
            for database, texts in read(content, f"texts/{path.name}").items():
                if database not in FILE_PREFIXES or not isinstance(texts, dict):
                    raise Mistake(f'{origin}: unknown database "{database}"{hint(database, FILE_PREFIXES)}')
                for tag, translations in texts.items():
                    self.add(database, tag, translations, origin)

    def add(self, database, tag, translations, origin):
        """Adds a text. Also used by build steps that find texts in a feature's own source."""
        if not (isinstance(translations, list) and len(translations) == len(LANGUAGES)
                and all(isinstance(each, str) for each in translations)):
            raise Mistake(f"{origin}: {tag} must be a list of texts, one for each of {', '.join(LANGUAGES)}")
        if len({frozenset(re.findall(r"\{\d\}|<sprite=\d+>", each)) for each in translations}) > 1:
            raise Mistake(f"{origin}: all languages of {tag} must have the same placeholders")
        if (database, tag) in self.origins:
            raise Mistake(f"{origin}: {tag} is already defined in {self.origins[database, tag]}")
        self.origins[database, tag] = origin
        self.databases[database][tag] = translations

    def files(self):
        return {f"bundles/localization/{FILE_PREFIXES[database]}-{code}.xml":
                xml({tag: translations[index] for tag, translations in texts.items()})
                for database, texts in self.databases.items() if texts for index, code in enumerate(LANGUAGES)}
