"""Generates the scripts of the menu's lessons and of the tutorial matches, with their texts. The game
itself checks the names and parameters in them."""
import shlex

from design import LANGUAGES
from source import Mistake, read

DONE = 999


class Table:
    """A table in the source. `finish` fails if any of its keys weren't read."""

    def __init__(self, values, place):
        self.values, self.place = dict(values), place

    def take(self, key, default=None):
        if default is None and key not in self.values:
            raise Mistake(f"{self.place}: {key} is missing")
        return self.values.pop(key, default)

    def finish(self, made):
        if self.values:
            raise Mistake(f"{self.place}: {', '.join(self.values)}: no such key")
        return made


class Scripts:
    def __init__(self, design, texts):
        self.cards = {card.name: card.id for card in design.cards}
        self.texts = texts

    def words(self, line, place):
        """Returns the name and the parameters in a line. Cards are written as @Name."""
        name, *params = shlex.split(line)
        for param in params:
            if param.startswith("@") and param[1:] not in self.cards:
                raise Mistake(f"{place}: unknown card {param[1:]}")
        return name, [str(self.cards[param[1:]]) if param.startswith("@") else param for param in params]

    def text(self, tag, said, place):
        """Adds a text and returns its English version. Texts that only testers read have no translations."""
        translations = [said] * len(LANGUAGES) if isinstance(said, str) else said
        self.texts.add("Tutorial", tag, translations, place)
        return translations[0]

    def event(self, source, place):
        table = Table({"do": source} if isinstance(source, str) else source, place)
        kind, params = self.words(table.take("do"), place)
        made = {"eventType": kind, "eventParams": params, "eventDelay": table.take("after", 0),
                "requiredAction": table.take("on", "Automatic"), "requiredActionCount": table.take("count", 0)}
        return table, made

    # ------------------------------------------------------------ lessons

    def lesson_event(self, source, tag, place):
        table, made = self.event(source, place)
        for slot, said in enumerate(table.take("texts", [])):
            made["eventParams"].insert(slot, self.text(f"{tag}{slot}", said, place))
        return table.finish(made | {"triggersCallbacks": table.take("clears", False),
                                    "repeatable": table.take("repeats", False)})

    def condition(self, line, labels, place):
        test, _, label = (part.strip() for part in line.partition("else"))
        if label and label not in labels:
            raise Mistake(f"{place}: unknown step {label}")
        name, params = self.words(test, place)
        return {"condition": name, "conditionParams": params, "specificFailStep": labels.get(label, 0)}

    def step(self, source, tag, labels, place):
        table = Table(source, place)
        events, said = list(table.take("do", [])), table.take("say", "")
        if said:
            events.append({"do": "DisplayMessage 0 0 true", "texts": [said], "after": table.take("sayAfter", 0)})
        timings = [self.words(each, place) for each in table.take("at", [])]
        return table.finish({
            "SectionHeader": table.take("label", ""), "VisualStep": table.take("visual", bool(said)),
            "continueAction": table.take("until", "Automatic"), "cancelAction": table.take("cancel", "None"),
            "continueDelay": table.take("wait", 0), "tapDelay": table.take("tapAfter", 0),
            "triggerTimings": [{"timing": name, "timingParams": params} for name, params in timings],
            "triggerConditions": [self.condition(each, labels, place) for each in table.take("needs", [])],
            "tutorialEvents": [self.lesson_event(each, f"{tag}{index}", place) for index, each in enumerate(events)],
            "EndTutorialSection": table.take("rests", False), "TutorialCheckpoint": table.take("checkpoint", False)})

    def lesson(self, name, source, place):
        table = Table(source, place)
        steps = table.take("step")
        labels = {step["label"]: index for index, step in enumerate(steps) if "label" in step} | {"done": DONE}
        return table.finish({
            "TutorialID": table.take("id"), "SkipIfDataResets": table.take("forNewcomers", True),
            "tutorialSteps": [self.step(step, f"{name}{index}", labels, f"{place}, step {index}")
                              for index, step in enumerate(steps)]})

    # ------------------------------------------------------------ dialogs

    def line(self, source, tag, place):
        table = Table(source, place)
        said = table.take("say", "")
        events = [self.event(each, place) for each in table.take("do", [])]
        return table.finish({
            "character": table.take("who", "FireBoy" if said else "Blank"),
            "dialog": self.text(tag, said, place) if said else "", "dialogDelay": table.take("sayAfter", 0),
            "continueAction": table.take("until", "Automatic"), "actionCount": table.take("count", 0),
            "continueDelay": table.take("wait", 0), "fallbackTime": table.take("atMost", 0),
            "tutorialEvents": [each.finish(made) for each, made in events]})

    def dialog(self, name, source, place):
        table = Table(source, place)
        return table.finish({
            "DialogID": table.take("id"), "showDevSkip": table.take("alwaysOffersSkip", False),
            "characterDialog": [self.line(line, f"{name}{index}", f"{place}, line {index}")
                                for index, line in enumerate(table.take("line"))]})


def expand(content, design, texts):
    scripts, lessons = Scripts(design, texts), read(content, "tutorial/lessons.toml")
    files = {name: {"names": names} for name, names in lessons.pop("lists").items()}
    for name, source in lessons.items():
        files[name] = scripts.lesson(name, source, f"content/tutorial/lessons.toml: {name}")
    for name, source in read(content, "tutorial/dialogs.toml").items():
        files[name] = scripts.dialog(name, source, f"content/tutorial/dialogs.toml: {name}")
    return {f"bundles/tutorial/{name}.json": made for name, made in files.items()}
