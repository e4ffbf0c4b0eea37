#!/usr/bin/env python3
"""Knows every reference: says where a table, a list or the code names something that is not there.

  check_content.py [PROJECT]

What is checked:
  content/tables/*.tsv       the form: columns, cells, ids that stand twice
  content/references/*.txt   what a column names, a line each:
                                 table.column TARGET [list=|] [zero=0] [when COLUMN=1,2]… [of=COLUMN] [as=a/{}.png]
                             A # in a column's name stands for any number, and in `when` for the same one.
                             TARGET is a table, by its ids; table.column, by what stands there; `path` (a picture,
                             figure, skeleton, font or sound); or `movement` of the skeleton that stands in the
                             column `of`. Empty cells and numbers below 1 name nothing, unless zero=0 says that 0
                             does. `as` says what a cell is part of. Several lines for one column are fine.
  generals and monsters      each skill's `ActName` is a movement of their figure that has an attack frame
  content/pictures/*.txt     paint lists
  content/paths/*.tsv        the map from the game's names to ours
  content/layouts/*/*.txt    the pictures and figures that layouts name
  *.cpp, *.h                 "Image/…/silver.png", "kit/button", tip(1010), ItemId(208), table("coin") and its columns;
                             "Image/ShopLayer.json" and the widgets that find("btn_buy") looks for in it.
                             A pattern says what it stands for, on its line or the line above:
                                 fmt::format("Image/imgres/main/vip{}.png", level)   // {} = 0..15
                                 fmt::format("map/city{}-{}", size, owner)           // {} = 1..4, {} = wei shu wu free
"""
import itertools
import json
import re
import sys
from functools import cache
from pathlib import Path

PROJECT = Path(sys.argv[1] if len(sys.argv) > 1 else Path(__file__).parent.parent).resolve()
CONTENT, WORKSHOP = PROJECT / "content", Path(__file__).resolve().parent.parent / "workshop"
sys.dont_write_bytecode = True
sys.path.insert(0, str(WORKSHOP))
import paint      # noqa: E402  the painter knows which recipes there are

faults = []


def fault(file, line, sentence):
    faults.append(f"{file.relative_to(PROJECT)}:{line}: {sentence}")


def numbered_lines(file):
    """The lines of a text file with their numbers; line 0 stands for the file."""
    data = file.read_bytes()
    if data.startswith(b"\xef\xbb\xbf"):
        fault(file, 1, "begins with a byte order mark")
    try:
        return list(enumerate(data.decode("utf-8").rstrip("\n").split("\n"), 1))
    except UnicodeDecodeError as error:
        fault(file, data[:error.start].count(b"\n") + 1, "is not UTF-8")
        return []


# --- tables ---------------------------------------------------------------------------------------

class Table:
    def __init__(self, file):
        self.file, self.rows, first = file, [], {}
        lines = numbered_lines(file)
        self.columns = lines[0][1].split("\t") if lines else []
        for name in {name for name in self.columns if self.columns.count(name) > 1}:
            fault(file, 1, f"has two columns called {name!r}")
        for number, line in lines[1:]:
            cells = line.split("\t")
            if "\r" in line:
                fault(file, number, "has a carriage return")
            if len(cells) > len(self.columns):
                fault(file, number, f"has {len(cells)} cells, but the table has {len(self.columns)} columns")
            if "\\" in line and re.search(r"\\(?:[^nt\\]|$)", line.replace("\\\\", "")):
                fault(file, number, "has a backslash that is none of \\n, \\t, \\\\")
            if not cells[0]:
                fault(file, number, "has no id")
            elif first.setdefault(cells[0], number) != number:
                fault(file, number, f"has the id {cells[0]} of line {first[cells[0]]}")
            self.rows.append((number, cells))
        self.ids = first.keys()

    @cache
    def by_id(self):
        return {cells[0]: dict(zip(self.columns, cells)) for _, cells in self.rows}

    def values(self, column):
        """Whatever stands in a column, or all ids."""
        at = self.columns.index(column) if column else 0
        return {cells[at] for _, cells in self.rows if at < len(cells)}


def check_reference(tables, file, number, line):
    """One line of content/references, with all cells that it speaks of."""
    source, target, *words = re.sub(r"\bwhen (\S+?)=", r"when=\1:", line).split()
    given, conditions = {}, []
    for word in words:
        key, equals, value = word.partition("=")
        if not equals or key not in ("list", "zero", "when", "of", "as"):
            return fault(file, number, f"{word!r} is no word of a reference")
        if key == "when":
            conditions.append(value.partition(":")[::2])
        given[key] = value
    name, _, pattern = source.partition(".")
    there, _, of_there = target.partition(".")
    for needed in (name, there):
        if needed not in tables and needed not in ("path", "movement"):
            return fault(file, number, f"there is no table {needed}")
    table = tables[name]
    found = [match for column in table.columns if (match := re.fullmatch(re.escape(pattern).replace(r"\#", r"(\d+)"), column))]
    if not found:
        return fault(file, number, f"the table {name} has no column {pattern}")
    if of_there and of_there not in tables[there].columns:
        return fault(file, number, f"the table {there} has no column {of_there}")
    rows = tables[there].values(of_there) if there in tables else ()
    for match in found:
        def numbered(column):
            for digits in match.groups():
                column = column.replace("#", digits, 1)
            return column

        when = [(numbered(column), values.split(",")) for column, values in conditions]
        for needed in (*(column for column, _ in when), given.get("of")):
            if needed and needed not in table.columns:
                return fault(file, number, f"the table {name} has no column {needed}")
        check_column(table, match[0], target, given, when, rows)


def check_column(table, column, target, given, when, rows):
    lowest = 0 if given.get("zero") == "0" else 1
    for line, cells in table.rows:
        row = dict(zip(table.columns, cells))
        cell = row.get(column)
        if not cell or any(row.get(other, "") not in values for other, values in when):
            continue
        for value in cell.split(given["list"]) if "list" in given else (cell,):
            if not value or re.fullmatch(r"-?\d+", value) and int(value) < lowest:
                continue
            if target == "path":
                value = given.get("as", "{}").replace("{}", value)
                if not known(value):
                    fault(table.file, line, f"{column} names {value!r}, which leads to nothing in content/paths")
            elif target == "movement":
                skeleton = row.get(given["of"], "")
                if value not in movements(skeleton):
                    fault(table.file, line, f"{column} names the movement {value!r}, which {skeleton or 'no skeleton'} does not have")
            elif value not in rows:
                fault(table.file, line, f"{column} names {value!r}, which is not in the table {target}")


# --- pictures, figures, sounds and what leads to them ---------------------------------------------

@cache
def painted():
    """What the paint lists name: the recipe's words."""
    found, where = {}, {}
    for file in sorted((CONTENT / "pictures").glob("*.txt")):
        for number, line in numbered_lines(file):
            if not line.strip() or line[0] == "#":
                continue
            name, *recipe = line.split()
            if len(recipe) < 2 or not re.fullmatch(r"[\d.]+", recipe[-1]):
                fault(file, number, "should be: name, recipe, pixels a unit")
                continue
            if name in found:
                fault(file, number, f"{name} is painted by {where[name]} already")
            found[name], where[name] = recipe[:-1], f"{file.name}:{number}"
            template = paint.read(recipe[:-1])[0]
            if template not in paint.TEMPLATES and template not in ("sheet", "digits"):
                fault(file, number, f"the workshop knows nothing called {template}")
    return found


@cache
def sounds():
    return {f"{place}/{score.stem}" for place, folder in (("music", "music"), ("sound", "effects"))
            for score in (WORKSHOP / "sound" / folder).glob("*.txt")}


@cache
def rig_movements(rig):
    """The movements of a rig, each with its frame events. One that starts from another has that one's too."""
    [file] = WORKSHOP.glob(f"*/rigs/{rig}.json")
    own = json.loads(file.read_text("utf-8"))
    found = dict(rig_movements(own["like"])) if "like" in own else {}
    for name, movement in own.get("movements", {}).items():
        found[name] = {event["name"] for event in movement.get("events", ())}
    return found


@cache
def movements(name):
    """The movements of a skeleton or figure, by the names that the game uses, each with its frame events."""
    if name in skeletons():
        return {movement: movements(figure).get(its, set()) if figure != name else set()
                for movement, (figure, its) in skeletons()[name].items()}
    recipe = painted().get(paths().get(name, name), [])
    return rig_movements(paint.read(recipe)[1]["rig"]) if "sheet" in recipe else {}


@cache
def map_lines():
    """All lines of the map: file, number, name, ours."""
    found = []
    for file in sorted((CONTENT / "paths").glob("*.tsv")):
        for number, line in numbered_lines(file):
            name, tab, ours = line.partition("\t")
            if not name or not tab or not ours or "\t" in ours:
                fault(file, number, "should be: the game's name, a tab, our name")
            else:
                found.append((file, number, name, ours))
    return found


@cache
def paths():
    return {name: ours for _, _, name, ours in map_lines() if " " not in ours}


@cache
def skeletons():
    found = {}
    for _, _, name, ours in map_lines():
        if " " in ours:
            found.setdefault(name.partition(" ")[0], {})[name.partition(" ")[2]] = ours.split(" ")[:2]
    return found


@cache
def names():
    return paths().keys() | skeletons().keys() | painted().keys() | sounds()


def known(name):
    """Whether that leads to a picture, figure, skeleton, sound or layout."""
    return name in names() or name.endswith(".json") and Path(name).stem in layouts()


def check_attacks(tables):
    """A blow lands at the attack frame of its skill's movement: without one the skill does nothing."""
    def row(name, key):
        return tables[name].by_id().get(key, {}) if name in tables else {}

    for name, figure, skills in (("general", "ResID", ("attack_ID", "skill_ID", "Engine_ID")),
                                 ("monst", "resID", ("attack_id", "skill_ID", "engine_ID"))):
        for line, cells in tables[name].rows if name in tables else ():
            fighter = dict(zip(tables[name].columns, cells))
            skeleton = row("AnimationData", fighter.get(figure)).get("AnimationName", "")
            for column in skills:
                shown = row("SkillData", row("skill", fighter.get(column)).get("resID"))
                movement = shown.get("ActName", "")
                if shown and "attact_effect" not in movements(skeleton).get(movement, ()):
                    fault(tables[name].file, line, f"{column} plays the ActName {movement!r}, which is no movement of {skeleton} with an attack frame")


def check_map():
    first = {}
    for file, number, name, ours in map_lines():
        known, where = first.setdefault(name, (ours, f"{file.name}:{number}"))
        if known != ours:
            fault(file, number, f"{name} leads to {known} by {where}")
        target, *movement = ours.split(" ")
        if target not in painted() and target not in sounds() and target not in skeletons():
            fault(file, number, f"{target} is neither painted nor played by the workshop")
        elif movement and (not name.partition(" ")[2] or movement[1:] not in ([], ["once"])):
            fault(file, number, "should be: skeleton movement, a tab, figure movement, perhaps `once`")
        elif movement and movement[0] not in movements(target):
            fault(file, number, f"{target} has no movement {movement[0]}")


# --- layouts --------------------------------------------------------------------------------------

WORD = re.compile(r'(?:"[^"]*"|[^\s"])+')
PICTURE = re.compile(r"^(?:picture|pressed|disabled|chosen|bar|thumb|figure)=(.+)")


@cache
def layouts():
    """For each layout all words and values in it: the names of its widgets are among them."""
    found = {}
    for file in sorted((CONTENT / "layouts").rglob("*.txt")):
        if file.stem in found:
            fault(file, 1, f"another layout is called {file.stem} already")
        said = found[file.stem] = set()
        for number, line in numbered_lines(file):
            words = [] if line.lstrip().startswith("#") else WORD.findall(line)
            for word in words:
                said.update(word.split("=", 1))
            if words and words[0].endswith(":"):
                words = words[1:]
            wanted = [match[1] for match in map(PICTURE.match, words) if match]
            if words and "/" in words[0] and "=" not in words[0]:
                wanted.append(words[0])
            for name in wanted:
                if name.startswith("layout/"):
                    if not any((CONTENT / "layouts").rglob(f"{name[7:]}.txt")):
                        fault(file, number, f"there is no layout {name[7:]}")
                elif "@" not in name and name not in names():
                    fault(file, number, f"{name!r} is neither painted nor in content/paths")
    return found


def check_widgets(file, text):
    """The widgets that a source file looks for, in the layouts that it names."""
    loaded = layouts().keys() & set(re.findall(r'["/](\w+)(?:\.json)?"', text))
    said = set().union(*(layouts()[name] for name in loaded | {"kit"} & layouts().keys()))
    for number, line in enumerate(text.split("\n") if loaded else (), 1):
        for name in re.findall(r'\bfind(?:<[\w:]+>)?\("(\w+)"\)', line):
            if name not in said:
                fault(file, number, f"no widget {name} in {', '.join(sorted(loaded))}")


# --- the code -------------------------------------------------------------------------------------

LITERAL = re.compile(r'"((?:[^"\\\n]|\\.)*)"')
IN_CODE = re.compile(r"^(?:Image|audio|publish)/.+|.+\.(?:png|jpg|plist|ExportJson|fnt|mp3)$")
FIELD = re.compile(r'\btable\("(\w+)"\)(?:\.(?:getFieldByIdAndIndex|number)\((?:"[^"]*"|[^",]+),\s*"(\w+)"\s*[,)]|\.getArrDataByField\("(\w+)",)?')


def spread(text, line, above):
    """All texts that a pattern stands for, or None if it does not say so."""
    ranges = re.findall(r"\{\} = (\d+)\.\.(\d+)|\{\} = ([\w-]+(?: [\w-]+)*)", line) or re.findall(
        r"\{\} = (\d+)\.\.(\d+)|\{\} = ([\w-]+(?: [\w-]+)*)", above)
    holes = re.split(r"\{[^}]*\}|%\w+", text)
    if len(ranges) != len(holes) - 1:
        return None
    choices = [words.split() if words else [str(n) for n in range(int(low), int(high) + 1)] for low, high, words in ranges]
    return ["".join(itertools.chain.from_iterable(zip(holes, [*fill, ""]))) for fill in itertools.product(*choices)]


def check_code(tables):
    kinds = {}      # ids.h says which table a kind of id belongs to
    ids = PROJECT / "game/Base/ids.h"
    if ids.exists():
        kinds = dict(re.findall(r"using (\w+) = Id<.*a row of `(\w+)`", ids.read_text("utf-8")))
    called = "|".join(["tip", *kinds])
    numbers = re.compile(rf"\b({called})[({{](\d+)\b")
    folders = {name.partition("/")[0] for name in painted().keys() | sounds()}
    for root in ("engine", "game", "server"):
        for file in sorted(path for path in (PROJECT / root).rglob("*") if path.suffix in (".cpp", ".h")):
            above, text = "", file.read_text("utf-8")
            check_widgets(file, text)
            for number, line in enumerate(text.split("\n"), 1):
                code = line.strip()
                if not code or code.startswith(("//", "#include")):
                    above = line
                    continue
                if '"' in line and "/" in line:
                    for literal in LITERAL.findall(line):
                        first, slash, _ = literal.partition("/")
                        if not (IN_CODE.match(literal) or slash and first in folders):
                            continue
                        whole = spread(literal, line, above) if re.search(r"\{[^}]*\}|%\w", literal) else [literal]
                        if whole is None:
                            fault(file, number, f'say what "{literal}" stands for, as in {{}} = 1..6')
                        for one in whole or ():
                            if not known(one):
                                missing = "there is no layout for" if one.endswith(".json") else "nothing in content/paths leads on from"
                                fault(file, number, f"{missing} {one!r}")
                if "(" in line or "{" in line:
                    for kind, row in numbers.findall(line):
                        name = "message" if kind == "tip" else kinds[kind]
                        if int(row) > 0 and row not in getattr(tables.get(name), "ids", ()):
                            fault(file, number, f"{kind}({row}) is not in the table {name}")
                    for name, *columns in FIELD.findall(line):
                        if name not in tables:
                            fault(file, number, f"there is no table {name}")
                        elif any(columns) and max(columns) not in tables[name].columns:
                            fault(file, number, f"the table {name} has no column {max(columns)}")
                above = line


def main():
    tables = {file.stem: Table(file) for file in sorted((CONTENT / "tables").glob("*.tsv"))}
    for file in sorted((CONTENT / "references").glob("*.txt")):
        for number, line in numbered_lines(file):
            if len(line.split()) == 1:
                fault(file, number, "should be: table.column target")
            elif line.strip() and line[0] != "#":
                check_reference(tables, file, number, line)
    painted()
    check_map()
    check_attacks(tables)
    layouts()
    check_code(tables)
    print(*faults, sep="\n", end="\n" * bool(faults))
    sys.exit(f"{len(faults)} references are broken" if faults else None)


if __name__ == "__main__":
    main()
