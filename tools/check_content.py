#!/usr/bin/env python3
"""Reports where a table, a list or the code names something that does not exist.

  check_content.py [PROJECT] [--content | --code]      checks both by default

What is checked:
  content/tables/*.tsv       the format: columns, cells, duplicate ids
  content/references/*.txt   what a column refers to, one line each:
                                 table.column TARGET [list=|] [zero=0] [when COLUMN=1,2]… [of=COLUMN] [as=a/{}.png]
                             A # in a column's name stands for any number, and in `when` for the same one.
                             TARGET is a table (its ids); table.column (the values in it); `path` (a picture,
                             figure, skeleton, font, sound or layout); or `movement`, one of the skeleton named in the
                             column `of`. Empty cells and numbers below 1 are not checked; with zero=0, 0 is checked.
                             `as` is the full name, with {} for the cell. A column may have several lines.
  generals and monsters      each skill's `ActName` is a movement of their figure that has an attack frame
  content/pictures/*.txt     paint lists
  content/paths/*.tsv        the translation of the game's names into ours
  content/layouts/*/*.txt    the pictures and figures that layouts name
  *.cpp, *.h                 "Image/…/silver.png", "kit/button", tip(1010), ItemId key{215}, table("coin"), globalParameter("BiWu", 3);
                             columns, in the row's table if that can be determined, otherwise in any;
                             layouts; and widgets passed to a View, a Popup, a CellList or find(), which must be in
                             a layout named by the file, its folder or its includes. Any other text that begins
                             like a widget's name, such as "btn_buy", must be in some layout or name a column.
                             A tip(…) or toast(…) whose result is not used: it would show nothing.
                             Two message ids of one type with the same number, in PacketCmd.h.
                             Placeholders in a picture's name need a comment with their values, on the same line or
                             the one above:
                                 fmt::format("Image/imgres/main/vip{}.png", level)   // {} = 0..15
                                 fmt::format("map/city{}-{}", size, owner)           // {} = 1..4, {} = wei shu wu free
"""
import itertools
import json
import re
import sys
from functools import cache
from pathlib import Path

PROJECT = Path(next((word for word in sys.argv[1:] if word[0] != "-"), Path(__file__).parent.parent)).resolve()
CONTENT, WORKSHOP = PROJECT / "content", Path(__file__).resolve().parent.parent / "workshop"
sys.dont_write_bytecode = True
sys.path.insert(0, str(WORKSHOP))
from cpp_source import Source, fits      # noqa: E402
import paint      # noqa: E402  for the names of recipes and templates

faults = []


def fault(file, line, sentence):
    faults.append(f"{file.relative_to(PROJECT)}:{line}: {sentence}")


def numbered_lines(file):
    """The lines of a text file with their numbers, from 1; none if it is not UTF-8."""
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
                fault(file, number, "has an unknown escape: only \\n, \\t and \\\\ are allowed")
            if not cells[0]:
                fault(file, number, "has no id")
            elif first.setdefault(cells[0], number) != number:
                fault(file, number, f"repeats the id {cells[0]} of line {first[cells[0]]}")
            self.rows.append((number, cells))
        self.ids = first.keys()

    @cache
    def by_id(self):
        return {cells[0]: dict(zip(self.columns, cells)) for _, cells in self.rows}

    def values(self, column):
        """All values in a column, or all ids if its name is empty."""
        at = self.columns.index(column) if column else 0
        return {cells[at] for _, cells in self.rows if at < len(cells)}


def check_reference(tables, file, number, line):
    """Checks all cells that one line of content/references is about."""
    source, target, *words = re.sub(r"\bwhen (\S+?)=", r"when=\1:", line).split()
    given, conditions = {}, []
    for word in words:
        key, equals, value = word.partition("=")
        if not equals or key not in ("list", "zero", "when", "of", "as"):
            return fault(file, number, f"unknown option {word!r}")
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
                    fault(table.file, line, f"{column} names {value!r}, which is neither painted nor in content/paths")
            elif target == "movement":
                skeleton = row.get(given["of"], "")
                if value not in movements(skeleton):
                    fault(table.file, line, f"{column} names the movement {value!r}, which {skeleton or 'no skeleton'} does not have")
            elif value not in rows:
                fault(table.file, line, f"{column} names {value!r}, which is not in the table {target}")


# --- pictures, figures, sounds and their paths ----------------------------------------------------

@cache
def painted():
    """All pictures in the paint lists: maps each name to the words of its recipe."""
    found, where = {}, {}
    for file in sorted((CONTENT / "pictures").glob("*.txt")):
        for number, line in numbered_lines(file):
            if not line.strip() or line[0] == "#":
                continue
            name, *recipe = line.split()
            if len(recipe) < 2 or not re.fullmatch(r"[\d.]+", recipe[-1]):
                fault(file, number, "expected: name, recipe, pixels per unit")
                continue
            if name in found:
                fault(file, number, f"{name} is already painted by {where[name]}")
            found[name], where[name] = recipe[:-1], f"{file.name}:{number}"
            template = paint.read(recipe[:-1])[0]
            if template not in paint.TEMPLATES and template not in ("sheet", "digits"):
                fault(file, number, f"the workshop has no recipe or template {template}")
    return found


@cache
def sounds():
    return {f"{place}/{score.stem}" for place, folder in (("music", "music"), ("sound", "effects"))
            for score in (WORKSHOP / "sound" / folder).glob("*.txt")}


@cache
def rig_movements(rig):
    """The movements of a rig, including those of its base rig (`like`), each with the names of its frame events."""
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
def path_lines():
    """All lines of content/paths: file, line number, the game's name, our name."""
    found = []
    for file in sorted((CONTENT / "paths").glob("*.tsv")):
        for number, line in numbered_lines(file):
            name, tab, ours = line.partition("\t")
            if not name or not tab or not ours or "\t" in ours:
                fault(file, number, "expected: the game's name, a tab, our name")
            else:
                found.append((file, number, name, ours))
    return found


@cache
def paths():
    return {name: ours for _, _, name, ours in path_lines() if " " not in ours}


@cache
def skeletons():
    found = {}
    for _, _, name, ours in path_lines():
        if " " in ours:
            found.setdefault(name.partition(" ")[0], {})[name.partition(" ")[2]] = ours.split(" ")[:2]
    return found


@cache
def names():
    return paths().keys() | skeletons().keys() | painted().keys() | sounds()


def known(name):
    """Whether a picture, figure, skeleton, sound or layout has this name."""
    return name in names() or name.endswith(".json") and Path(name).stem in layouts()


def check_attacks(tables):
    """Skills take effect at the attack frame of their movement: without one they do nothing."""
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
                    fault(tables[name].file, line, f"{column} plays the ActName {movement!r}, but {skeleton} has no such movement with an attack frame")


def check_paths():
    first = {}
    for file, number, name, ours in path_lines():
        known, where = first.setdefault(name, (ours, f"{file.name}:{number}"))
        if known != ours:
            fault(file, number, f"{name} is already mapped to {known} in {where}")
        target, *movement = ours.split(" ")
        if target not in painted() and target not in sounds() and target not in skeletons():
            fault(file, number, f"the workshop has no picture or sound {target}")
        elif movement and (not name.partition(" ")[2] or movement[1:] not in ([], ["once"])):
            fault(file, number, "expected: skeleton and movement, a tab, figure and movement, optionally `once`")
        elif movement and movement[0] not in movements(target):
            fault(file, number, f"{target} has no movement {movement[0]}")


# --- layouts --------------------------------------------------------------------------------------

WORD = re.compile(r'(?:"[^"]*"|[^\s"])+')
PICTURE = re.compile(r"^(?:picture|pressed|disabled|chosen|bar|thumb|figure)=(.+)")


@cache
def layouts():
    """Maps each layout to all names and values in it, such as its widgets and the layouts it includes as layout/Name."""
    found = {}
    for file in sorted((CONTENT / "layouts").rglob("*.txt")):
        if file.stem in found:
            fault(file, 1, f"there is already a layout {file.stem}")
        said = found[file.stem] = set()
        for number, line in numbered_lines(file):
            words = [] if line.lstrip().startswith("#") else WORD.findall(line)
            if words and words[0].endswith(":"):
                words = words[1:]
            said.update(words[1:2], (word.partition("=")[2] for word in words), (word for word in words[:1] if "/" in word))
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


@cache
def widgets(layout):
    said = layouts().get(layout, set())
    inner = {name[7:] for name in said if name.startswith("layout/")} - {layout}
    return said.union(*map(widgets, inner), widgets("kit") if layout != "kit" else ())


@cache
def any_widget():
    """The names in all layouts, also without the number at their end."""
    known = set().union(*map(widgets, layouts()))
    return known | {re.sub(r"\d+$", "", name) for name in known}


def has_widget(name, known):
    made = (re.sub(r"@\w+@", "#", word) for word in known if "@" in word)      # Label_@number@
    return fits(name, known) or any(pattern.strip("#") and fits(pattern, [name]) for pattern in made)


# --- the code -------------------------------------------------------------------------------------

LITERAL = re.compile(r'"((?:[^"\\\n]|\\.)*)"')
IN_CODE = re.compile(r"^(?:Image|audio|publish)/.+|.+\.(?:png|jpg|plist|ExportJson|fnt|mp3)$")
TABLE = re.compile(r'table\("(\w+)"\)|globalParameter\("(\w+)",')
READ = re.compile(r"\.(text|texts|number|numbers|numbersAcross|fraction|id<[\w:]+>|first|getArrDataBy2?Field)\((?!\))")
READER = re.compile(r"\b(\w+)(?: = \[[^\]]*\])?\(([^()]*?)\bcolumn\)")
# What the numbers of each type of id in game/Base/ids.h are: ids of a table, or the values of one of its columns.
IDS = {"TipId": "message", "tip": "message", "ItemId": "item", "EquipId": "equipt", "GeneralId": "general", "MonsterId": "monst",
       "ImageId": "resimg", "CoinId": "coin", "ConsumeId": "consume", "RewardId": "pointreward", "ShopId": "shop",
       "GoodsGrid": "goods.GoodsIndexes", "SceneIndex": "scence", "SceneId": "scence.ID", "PointId": "point", "RuleId": "scenerule",
       "SkillId": "skill", "TalkId": "herotalk", "NoticeId": "announcement", "CityId": "countrycity.CityID"}
# TipId(10) and tip(10), but also TipId full{10}, locked{11};
NUMBERED = re.compile(rf"\b({'|'.join(IDS)})((?:(?:,?\s+\w+)?[({{]\d+\b\}}?)+)")
UNUSED = re.compile(r'(?:^|[;{)]|\belse)\s*(tip|toast)\((?:\w+|"[^"]*")\);')
WIDGET = re.compile(r'"((?:(?i:button|btn|box|checkbox|edge|image|img|label|listview|panel|place|scrollview)_|lb)[\w{}]+)"', re.A)
MAKES = re.compile(r'\b(?:Screen|Popup|Layout::load|CellList(?: \w+)?)[({]|\bwidget<[\w:]*ListView>\("\w+"\),(?=\s*")')


def expand(text, line, above):
    """All names that a text with placeholders can become; None if no comment lists their values."""
    ranges = re.findall(r"\{\} = (\d+)\.\.(\d+)|\{\} = ([\w-]+(?: [\w-]+)*)", line) or re.findall(
        r"\{\} = (\d+)\.\.(\d+)|\{\} = ([\w-]+(?: [\w-]+)*)", above)
    holes = re.split(r"\{[^}]*\}|%\w+", text)
    if len(ranges) != len(holes) - 1:
        return None
    choices = [words.split() if words else [str(n).zfill(len(low)) for n in range(int(low), int(high) + 1)] for low, high, words in ranges]
    return ["".join(itertools.chain.from_iterable(zip(holes, [*fill, ""]))) for fill in itertools.product(*choices)]


def check_columns(file, code, tables):
    def check(argument, at, table):
        for name in code.literals(argument, at):
            if table in tables and not fits(name, tables[table].columns):
                fault(file, code.line(at), f"the table {table} has no column {name}")
            elif table is None and re.fullmatch(r"[\w#-]+", name, re.A) and not any(fits(name, one.columns) for one in tables.values()):
                fault(file, code.line(at), f"no table has a column {name}")

    for found in TABLE.finditer(code.text):
        if code.text[found.start() - 1].isalnum():
            continue
        if found[1] and found[1] not in tables:
            fault(file, code.line(found.start()), f"there is no table {found[1]}")
        if found[2] and found[2] not in getattr(tables.get("globedefine"), "ids", ()):
            fault(file, code.line(found.start()), f"the table globedefine has no row {found[2]}")
    handed_on = []      # reads of a function's parameter `column`
    for call, arguments in code.calls(READ):
        table = code.table_before(call.start())
        if table is None and re.search(r"(?i)store(\(\))?$", code.text[call.start() - 8:call.start()]):
            continue
        if arguments[0] == "column":
            handed_on.append((call.start(), table))
        for argument in arguments[::2]:
            check(argument, call.start(), table)
    for reader in READER.finditer(code.text) if handed_on else ():
        inside = {table for at, table in handed_on if code.declaration("column", at) == reader.end() - 1}
        place = reader[2].count(",")
        for call, arguments in code.calls(re.compile(rf"\b{reader[1]}\(")) if len(inside) == 1 else ():
            ours = "[" not in reader[0] or code.declaration(reader[1], call.start()) == reader.end(1)
            if ours and len(arguments) == place + 1:
                check(arguments[place], call.start(), *inside)


@cache
def asks_for_widgets():
    """A pattern for calls of view.h's functions that take a widget's name; and for each function "," if it takes more arguments."""
    header = PROJECT / "game/Common/view.h"
    declared = re.findall(r"(\w+)\(std::string_view name(,?)", header.read_text("utf-8")) if header.exists() else []
    more = {"find": "", **dict(declared)}
    return re.compile(rf"\b({'|'.join(more)})(<[\w:]+>)?\("), more


def check_widgets(file, code, near, given, columns):
    """`near`: the layouts whose widgets the file may use. `given`: names that code gives to nodes."""
    misspelled = set()

    def check(names, at, among):
        known = given.union(*map(widgets, among)) if names else ()
        for name in names:
            if name and not has_widget(name, known):
                misspelled.add(name)
                where = ", ".join(sorted(among)) if len(among) < len(layouts()) or len(among) == 1 else "any layout"
                fault(file, code.line(at), f"no widget {name} in {where}")

    for call, arguments in code.calls(MAKES):
        second = call[0].startswith(("Popup", "CellList"))
        named = [Path(name).stem for argument in arguments[second:second + 1] for name in code.literals(argument, call.start())]
        for name in named:
            if not fits(name, layouts()) and ".json" not in arguments[second]:
                fault(file, code.line(call.start()), f"there is no layout {name}")
        if named and set(named) <= layouts().keys():
            for argument in arguments[second + 1:]:
                listed = re.fullmatch(r'\{?(?:\s*"\w*",?)*\}?', argument)
                check(re.findall(r'"(\w+)"', argument) if listed else [], call.start(), named)

    pattern, more = asks_for_widgets()
    for call, arguments in code.calls(pattern):
        if more[call[1]] and len(arguments) < 2:
            continue        # setText of a label, not of a view
        names = code.literals(arguments[0], call.start())
        if call[1] != "find":
            check(names, call.start(), near or layouts().keys())
        elif call[2] or code.text[call.start() - 2:call.start()] == "->":     # strings and maps have a find() too
            check([name for name in names if name.isascii() and "/" not in name], call.start(), layouts().keys())

    # Other names of widgets reach a view through a list or a variable. Code may append a number to them. Columns of
    # tables can have such names too.
    known = given | any_widget() | columns
    for found in WIDGET.finditer(code.text):
        name = found[1].replace("{}", "#")
        if name not in misspelled and not has_widget(name, known):
            fault(file, code.line(found.start()), f"no widget {name} in any layout")


def check_ids(file, code, tables):
    for found in NUMBERED.finditer(code.text):
        kind, table = found[1], IDS[found[1]]
        name, _, column = table.partition(".")
        for value in re.finditer(r"[({](\d+)", found[2]):
            if int(value[1]) > 0 and (name not in tables or value[1] not in tables[name].values(column)):
                fault(file, code.line(found.start(2) + value.start()), f"{kind}({value[1]}) is not in the table {table}")


def check_message_ids(file, code):
    """Of two messages with the same number, only one would arrive."""
    for enum in re.finditer(r"enum \w+ : int \{(.*?)\}", code.text, re.S):
        names, value = {}, -1
        for entry in re.finditer(r"(?m)^ *(\w+)(?: = (\d+))?,? *$", enum[1]):
            value = int(entry[2] or value + 1)
            if value in names:
                fault(file, code.line(enum.start(1) + entry.start(1)), f"{entry[1]} has the number of {names[value]}")
            names[value] = entry[1]


def layouts_near(sources):
    """For each file that names a layout, or whose header does: all layouts that its folder and its includes name."""
    by_module, by_folder = {}, {}
    for file, text in sources.items():
        named = layouts().keys() & set(re.findall(r'["/](\w+)(?:\.json)?"', text))
        by_module.setdefault(file.with_suffix(""), set()).update(named)
        by_folder.setdefault(file.parent, set()).update(named)
    return {file: by_folder[file.parent].union(*(by_module.get(PROJECT / header, ()) for header in re.findall(r'#include "(.+)\.h"', text)))
            for file, text in sources.items() if by_module[file.with_suffix("")]}


def check_code(tables):
    folders = {name.partition("/")[0] for name in painted().keys() | sounds()}
    sources = {file: file.read_text("utf-8") for root in ("engine", "game", "server")
               for file in sorted((PROJECT / root).rglob("*")) if file.suffix in (".cpp", ".h")}
    near = layouts_near(sources)
    given = {name for text in sources.values() if 'name = ' in text
             for name in re.findall(r'(?m)(?:^ *|\.|->)name = (?:fmt::format\()?"([\w{}]+)"', text)}
    given = {name.replace("{}", "@number@") for name in given}
    columns = {column for table in tables.values() for column in table.columns}
    for file, text in sources.items():
        above, source = "", Source(text)
        if re.search(r"TableRow|DataTable|table\(|globalParameter\(", text) and not file.is_relative_to(PROJECT / "engine"):
            check_columns(file, source, tables)
        if file.is_relative_to(PROJECT / "game"):
            check_widgets(file, source, near.get(file), given, columns)
        check_ids(file, source, tables)
        if file.name == "PacketCmd.h":
            check_message_ids(file, source)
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
                    whole = expand(literal, line, above) if re.search(r"\{[^}]*\}|%\w", literal) else [literal]
                    if whole is None:
                        fault(file, number, f'add a comment that says what "{literal}" can be, such as {{}} = 1..6')
                    for one in whole or ():
                        if not known(one):
                            missing = "there is no layout for" if one.endswith(".json") else "neither painted nor in content/paths:"
                            fault(file, number, f"{missing} {one!r}")
            if said := UNUSED.search(line):
                fault(file, number, f"{said[1]}() only describes a refusal and shows nothing: see game/Rules/say.h")
            if code.endswith((";", "{", "}")) or not above.lstrip().startswith("//"):
                above = line # a comment applies to all lines of the statement below it


def check_content(tables):
    for file in sorted((CONTENT / "references").glob("*.txt")):
        for number, line in numbered_lines(file):
            if len(line.split()) == 1:
                fault(file, number, "expected: table.column target")
            elif line.strip() and line[0] != "#":
                check_reference(tables, file, number, line)
    painted()
    check_paths()
    check_attacks(tables)
    layouts()


def main():
    tables = {file.stem: Table(file) for file in sorted((CONTENT / "tables").glob("*.tsv"))}
    if "--code" not in sys.argv:
        check_content(tables)
    if "--content" not in sys.argv:
        check_code(tables)
    print(*dict.fromkeys(faults), sep="\n", end="\n" * bool(faults))
    sys.exit(f"{len(faults)} errors in content or code" if faults else None)


if __name__ == "__main__":
    main()
