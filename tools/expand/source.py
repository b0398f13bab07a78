"""Reads hand-written files strictly: whatever is missing, of the wrong type or never asked for is a mistake that names
its file, record and field."""
import difflib
import functools
import json
import re
import tomllib
from pathlib import Path

PROJECT = Path(__file__).resolve().parents[2]
REQUIRED = object()
NUMBER = (int, float)
TYPE_WORDS = {int: "a whole number", NUMBER: "a number", str: "a text", bool: "true or false", list: "a list",
              dict: "a record"}

headers_read = set()  # the build runs this again when one of them changes


class Mistake(Exception):
    pass


def hint(word, known):
    close = difflib.get_close_matches(str(word), [str(each) for each in known], 1)
    if close:
        return f'; did you mean "{close[0]}"?'
    return "; there are " + ", ".join(map(str, known)) if 0 < len(known) <= 40 else ""


def is_of(value, kind):
    return isinstance(value, kind) and (kind is bool or not isinstance(value, bool))


def read(content, name):
    """A file of content/, TOML or JSON, as plain tables."""
    try:
        return (json if name.endswith(".json") else tomllib).loads((content / name).read_text(encoding="utf-8"))
    except ValueError as error:
        raise Mistake(f"content/{name}: {error}") from None


@functools.cache
def headers():
    return {path: path.read_text(encoding="utf-8") for path in sorted((PROJECT / "game").rglob("*.h"))}


@functools.cache
def enumeration(name, header=None):
    """Names and numbers of one of the game's enumerations, from its definition."""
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
    """A table of a file. Ask for its fields; `finish` then complains about those that nobody asked for."""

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
            self.fail(name, f"{TYPE_WORDS[kind]} was expected, not {self.table[name]!r}")
        return self.table[name]

    def list(self, name, kind, default=REQUIRED, length=None):
        values = self.get(name, list, default)
        if name in self and not all(is_of(value, kind) for value in values):
            self.fail(name, f"each entry must be {TYPE_WORDS[kind]}")
        if name in self and length not in (None, len(values)):
            self.fail(name, f"{length} entries were expected, not {len(values)}")
        return values

    def check(self, name, word, known):
        if word not in known:
            self.fail(name, f'there is no "{word}"' + hint(word, known))
        return word

    def word(self, name, known, default=REQUIRED):
        """One of the known words."""
        word = self.get(name, str, default)
        return self.check(name, word, known) if name in self else word

    def words(self, name, known):
        return [self.check(name, word, known) for word in self.list(name, str, [])]

    def kind(self, name, enum, default=REQUIRED, header=None):
        """The number of an enumeration's name."""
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
        """All fields, each a record of its own."""
        return {name: self.record(name) for name in self.table}

    def rest(self):
        """What nobody has asked for: fields of the game's own classes. The game checks them when it reads them."""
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
