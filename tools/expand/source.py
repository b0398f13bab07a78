"""Reads hand-written files strictly. Missing, unused and wrongly typed fields are mistakes, and their messages name the
file, the record and the field."""
import difflib
import functools
import json
import re
import tomllib
from pathlib import Path

PROJECT = Path(__file__).resolve().parents[2]
REQUIRED = object()
NUMBER = (int, float)
TYPE_WORDS = {int: "a whole number", NUMBER: "a number", str: "a string", bool: "true or false", list: "a list",
              dict: "a record"}

headers_read = set()  # the build runs this again when one of them changes


class Mistake(Exception):
    pass


def hint(word, known):
    close = difflib.get_close_matches(str(word), [str(each) for each in known], 1)
    if close:
        return f'; did you mean "{close[0]}"?'
    return "; choose from " + ", ".join(map(str, known)) if 0 < len(known) <= 40 else ""


def is_of(value, kind):
    return isinstance(value, kind) and (kind is bool or not isinstance(value, bool))


def read(content, name):
    """Returns a TOML or JSON file in content/ as plain tables."""
    try:
        return (json if name.endswith(".json") else tomllib).loads((content / name).read_text(encoding="utf-8"))
    except ValueError as error:
        raise Mistake(f"content/{name}: {error}") from None


@functools.cache
def headers():
    return {path: path.read_text(encoding="utf-8") for path in sorted((PROJECT / "game").rglob("*.h"))}


@functools.cache
def enumeration(name, header=None):
    """Reads the names and numbers of one of the game's enumerations from its definition."""
    for path, text in headers().items():
        found = re.search(rf"enum class {name}\b[^{{;]*{{(.*?)}}", text, re.S)
        if not found or header not in (None, path.name):
            continue
        headers_read.add(path)
        numbers, number = {}, 0
        for word, given in re.findall(r"(\w+)\s*(?:=\s*(-?\d+))?", re.sub(r"//.*", "", found[1])):
            numbers[word] = number = int(given or number)
            number += 1
        return numbers
    raise Mistake(f"the game has no enumeration {name}")


class Record:
    """A table in a file. Read its fields with the methods below. `finish` then reports the fields that weren't read."""

    def __init__(self, file, place, table):
        self.file, self.place, self.table = file, place, table
        self.asked, self.children = [], []

    @staticmethod
    def read(path, content):
        name = path.relative_to(content).as_posix()
        return Record("content/" + name, "", read(content, name))

    def __contains__(self, name):
        return name in self.table

    def fail(self, name, message):
        raise Mistake(f"{self.file}: {self.place}{name}: {message}")

    def get(self, name, kind, default=REQUIRED):
        self.asked.append(name)
        if name not in self.table:
            if default is REQUIRED:
                unasked = [key for key in self.table if key not in self.asked]
                close = difflib.get_close_matches(name, unasked, 1)
                self.fail(name, "is missing" + (f'; is "{close[0]}" misspelt?' if close else ""))
            return default
        if not is_of(self.table[name], kind):
            self.fail(name, f"must be {TYPE_WORDS[kind]}, not {self.table[name]!r}")
        return self.table[name]

    def list(self, name, kind, default=REQUIRED, length=None):
        values = self.get(name, list, default)
        if name in self and not all(is_of(value, kind) for value in values):
            self.fail(name, f"each entry must be {TYPE_WORDS[kind]}")
        if name in self and length not in (None, len(values)):
            self.fail(name, f"must have {length} entries, not {len(values)}")
        return values

    def check(self, name, word, known):
        if word not in known:
            self.fail(name, f'unknown value "{word}"' + hint(word, known))
        return word

    def word(self, name, known, default=REQUIRED):
        """Returns the field, which must be one of the known words."""
        word = self.get(name, str, default)
        return self.check(name, word, known) if name in self else word

    def words(self, name, known):
        return [self.check(name, word, known) for word in self.list(name, str, [])]

    def kind(self, name, enum, default=REQUIRED, header=None):
        """Returns the number of the enumeration's value that the field names."""
        numbers = enumeration(enum, header)
        return numbers[self.word(name, numbers, default)]

    def child(self, place, table):
        self.children.append(Record(self.file, f"{self.place}{place}.", table))
        return self.children[-1]

    def record(self, name, default=REQUIRED):
        return self.child(name, self.get(name, dict, default))

    def records(self, name):
        return [self.child(f"{name}[{i + 1}]", table) for i, table in enumerate(self.list(name, dict, []))]

    def named(self):
        """Returns all fields, each as a record."""
        return {name: self.record(name) for name in self.table}

    def rest(self):
        """Returns the fields that weren't read yet. They belong to the game's classes, so the game checks them."""
        fields = {name: value for name, value in self.table.items() if name not in self.asked}
        for name, value in fields.items():
            for ending in ("TargetMode", "MergeEffect"):
                if name.lower().endswith(ending.lower()) and isinstance(value, str):
                    fields[name] = self.kind(name, ending)
        self.asked += fields
        return fields

    def finish(self):
        for name in self.table:
            if name not in self.asked:
                self.fail(name, "no such field" + hint(name, list(dict.fromkeys(self.asked))))
        for child in self.children:
            child.finish()
