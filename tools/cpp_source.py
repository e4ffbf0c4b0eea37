"""Reads as much of a C++ source as the checker needs: calls with their arguments, the literals that an argument may
be, and the table that a row comes from. Where it cannot tell it says so, and never guesses."""
import re

STRING = r'"(?:[^"\\\n]|\\.)*"'
NOISE = re.compile(rf"//[^\n]*|/\*.*?\*/|R\"\(.*?\)\"|(?<!\w)'(?:[^'\\\n]|\\.)'|({STRING})", re.S)
MARK = re.compile(rf"{STRING}|[()\[\]{{}},;]")
HOLE = re.compile(r"\{[^}]*\}|#")


class Source:
    def __init__(self, text):
        self.text = NOISE.sub(lambda found: found[1] or re.sub(r"[^\n]", " ", found[0]), text)

    def line(self, at):
        return self.text.count("\n", 0, at) + 1

    def marks(self, at):
        """Brackets, commas and semicolons from a place on, each with the depth that holds behind it."""
        depth = 0
        for found in MARK.finditer(self.text, at):
            mark = found[0]
            if mark[0] != '"':
                depth += (mark in "([{") - (mark in ")]}")
                yield found.start(), mark, depth

    def arguments(self, at):
        """Those of the call whose bracket opens just before a place, and where it ends."""
        found = []
        for place, mark, depth in self.marks(at):
            if depth < 0 or depth == 0 and mark == ",":
                found.append(self.text[at:place].strip())
                at = place + 1
            if depth < 0:
                break
        return found, at

    def calls(self, pattern):
        """The pattern ends with the opening bracket."""
        for found in pattern.finditer(self.text):
            yield found, self.arguments(found.end())[0]

    def names(self, argument, at):
        """What an argument may be: "a", b ? "c" : "d", the variable of a loop over literals. In a name that is put
        together, # stands for what is filled in."""
        if made := re.match(r'(?:fmt::format\(|\{)\s*"([^"]*)"\s*,', argument):
            return [HOLE.sub("#", made[1])]
        if argument.isidentifier():
            start = self.declaration(argument, at)
            loop = start and re.compile(r"\s*:\s*\{").match(self.text, start)
            return [name for one in self.arguments(loop.end())[0] for name in self.names(one, 0)] if loop else []
        if begun := re.match(r'"([^"]*)"\s*\+', argument):
            return [begun[1] + "#"]
        return re.findall(r'(?:^|[?:])\s*"([^"]*)"\s*(?=:|$)', argument)

    def declaration(self, name, at):
        """The place behind the name in the declaration that holds at a place, or None."""
        declared = re.compile(rf"(?:\w[&*>]?\s+[&*]?|, &?(?=\w+ =)){name}\b(?=\s*(?:[=:,;)({{]))(?!\s*(?:==|::))")
        start = at
        while (start := self.text.rfind(name, 0, start)) > 0:
            found = declared.search(self.text, max(0, start - 4), start + len(name) + 4)
            before = self.text[max(0, start - 24):start]
            if not found or found.end() != start + len(name) or re.search(r"\b(?:return|else|case)\s+[&*]?$", before):
                continue
            if self.reaches(found.end(), at):
                return found.end()
        return None

    def reaches(self, declared, at):
        """Whether what is declared at one place is still known at another."""
        floor = 0
        for place, mark, depth in self.marks(declared):
            if place >= at:
                break
            if depth < floor and mark == ")":
                floor = depth       # in the head of a loop or function: it lasts for the body
            elif depth < floor or floor < 0 and depth == floor and mark in ";}":
                return False
        return True

    def table_before(self, at):
        """The table of the row, or the table itself, that stands before the dot at a place; None when unknown."""
        text, end = self.text, at
        while True:
            while text[end - 1].isspace():
                end -= 1
            if text[end - 1] not in ")]":
                break
            depth, start = 0, end
            while start > 0 and (depth or start == end):
                start -= 1
                depth += (text[start] in ")]") - (text[start] in "([")
            if named := re.search(r'\btable\("(\w+)"\)$', text[max(0, start - 6):end]):
                return named[1]
            step = re.search(r"\.(?:getDataById|getArrDataBy2?Field|first|rows|front|back)$", text[max(0, start - 20):start])
            if text[start] == "(" and not step:
                return None
            end = start - (len(step[0]) if text[start] == "(" else 0)
        name = re.search(r"(?<![\w.>])\w+$", text[max(0, end - 40):end])
        start = name and self.declaration(name[0], end - len(name[0]))
        if not start or not re.compile(r"\s*[=:]").match(text, start):
            return None
        stop = next((place for place, mark, depth in self.marks(start) if depth < 0 or depth == 0 and mark in ",;"), at)
        return self.table_before(stop) if stop < at and "?" not in text[start:stop] else None


def fits(name, known):
    """Whether a name, or one that it stands for, is among the known ones."""
    if "#" not in name:
        return name in known
    return any(map(re.compile(".*".join(map(re.escape, name.split("#")))).fullmatch, known))
