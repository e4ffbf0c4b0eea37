"""A small C++ parser for check_content.py: finds calls with their arguments, the string literals that an argument can
be, and the table that a row comes from. It never guesses: unknown literals give an empty list, an unknown table None."""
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
        """Brackets, commas and semicolons from `at` on: offset, character, and nesting depth after it."""
        depth = 0
        for found in MARK.finditer(self.text, at):
            mark = found[0]
            if mark[0] != '"':
                depth += (mark in "([{") - (mark in ")]}")
                yield found.start(), mark, depth

    def arguments(self, at):
        """The arguments of the call whose bracket opens just before `at`, and the offset after its closing bracket."""
        found = []
        for place, mark, depth in self.marks(at):
            if depth < 0 or depth == 0 and mark == ",":
                found.append(self.text[at:place].strip())
                at = place + 1
            if depth < 0:
                break
        return found, at

    def calls(self, pattern):
        """All matches of the pattern, which must end with the opening bracket, each with the call's arguments."""
        for found in pattern.finditer(self.text):
            yield found, self.arguments(found.end())[0]

    def literals(self, argument, at):
        """The literals that an argument can be: "a", b ? "c" : "d", or the variable of a loop over literals. In names
        composed at run time, # stands for each inserted value."""
        if made := re.match(r'(?:fmt::format\(|\{)\s*"([^"]*)"\s*,', argument):
            return [HOLE.sub("#", made[1])]
        if argument.isidentifier():
            start = self.declaration(argument, at)
            loop = start and re.compile(r"\s*:\s*\{").match(self.text, start)
            return [name for one in self.arguments(loop.end())[0] for name in self.literals(one, 0)] if loop else []
        if begun := re.match(r'"([^"]*)"\s*\+', argument):
            return [begun[1] + "#"]
        return re.findall(r'(?:^|[?:])\s*"([^"]*)"\s*(?=:|$)', argument)

    def declaration(self, name, at):
        """The offset after the name in the declaration that is in scope at `at`, or None."""
        declared = re.compile(rf"(?:\w[&*>]?\s+[&*]?|, &?(?=\w+ =)){name}\b(?=\s*(?:[=:,;)({{]))(?!\s*(?:==|::))")
        start = at
        while (start := self.text.rfind(name, 0, start)) > 0:
            found = declared.search(self.text, max(0, start - 4), start + len(name) + 4)
            before = self.text[max(0, start - 24):start]
            if not found or found.end() != start + len(name) or re.search(r"\b(?:return|else|case)\s+[&*]?$", before):
                continue
            if self.in_scope(found.end(), at):
                return found.end()
        return None

    def in_scope(self, declared, at):
        """Whether a declaration at the offset `declared` is still in scope at `at`."""
        floor = 0
        for place, mark, depth in self.marks(declared):
            if place >= at:
                break
            if depth < floor and mark == ")":
                floor = depth       # declared in the head of a loop or function: in scope in its body
            elif depth < floor or floor < 0 and depth == floor and mark in ";}":
                return False
        return True

    def table_before(self, at):
        """The name of the table that the expression before the dot at `at` is, or is a row of; None if unknown."""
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
    """Whether a name is in `known`. A # in it matches any text."""
    if "#" not in name:
        return name in known
    return any(map(re.compile(".*".join(map(re.escape, name.split("#")))).fullmatch, known))
