"""The texts in C++ code, whole or joined from pieces: "You signed with " + name + "." is "You signed with #."."""
import itertools
import re

TOKEN = re.compile(r'''//[^\n]*|/\*.*?\*/|"((?:[^"\\\n]|\\.)*)"|'(?:[^'\\]|\\.)*'|::|->|[=!<>]=|&&|\|\||<<|\+\+|\+='''
                   r'''|[A-Za-z_]\w*|\d[\w.']*|\s+|.''', re.S)
ENDS = {",", ";", "=", "return", "<<", "==", "!=", "<", ">", "<=", ">=", "&&", "||", "+="}
MOST = 16  # forms of one expression


class Literal(str):
    pass


def tree(source):
    """Tokens, with what stands in brackets as lists that begin with the bracket."""
    root = [""]
    stack = [root]
    source = re.sub(r"^[ \t]*#.*$", "", source, flags=re.M).replace("std::string(", "(")
    for token in TOKEN.finditer(source):
        word, inside = token[0], stack[-1]
        if word.isspace() or word.startswith(("//", "/*")):
            continue
        if word[0] == '"':
            if isinstance(inside[-1], Literal):
                inside[-1] = Literal(inside[-1] + token[1])
            else:
                inside.append(Literal(token[1]))
        elif word in "([{":
            inside.append([word])
            stack.append(inside[-1])
        elif word in ")]}":
            if len(stack) > 1:
                stack.pop()
        else:
            inside.append(word)
    return root


def split(items, marks):
    parts, between = [[]], []
    for item in items:
        if type(item) is str and item in marks:
            parts.append([])
            between.append(item)
        else:
            parts[-1].append(item)
    return parts, between


def grouped(items, at):
    """Whether the brackets there hold a piece of the expression, no arguments."""
    return items[at][0] == "(" and (at == 0 or items[at - 1] in ("+", "?", ":"))


def speaks(items):
    return any(isinstance(item, Literal) or (isinstance(item, list) and grouped(items, at) and speaks(item[1:]))
               for at, item in enumerate(items))


def forms(items):
    """All that an expression may say, with "#" for its values."""
    parts, marks = split(items, {"?", ":"})
    if len(parts) > 1:
        ends = [part for at, part in enumerate(parts) if at >= len(marks) or marks[at] != "?"]
        return [form for part in ends for form in forms(part)][:MOST]
    pieces, _ = split(items, {"+"})
    if len(pieces) > 1:
        return ["".join(all) for all in itertools.islice(itertools.product(*map(forms, pieces)), MOST)]
    if len(items) == 1 and isinstance(items[0], Literal):
        return [str(items[0])]
    if len(items) == 1 and isinstance(items[0], list) and items[0][0] == "(":
        return forms(items[0][1:])
    return ["#"]


def texts(source):
    def walk(items):
        for part in split(items, ENDS)[0]:
            if speaks(part):
                yield from forms(part)
            for item in part:
                if isinstance(item, list):
                    yield from walk(item[1:])
    return walk(tree(source)[1:])
