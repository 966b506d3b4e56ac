"""Short forms for sheets that hold several blocks side by side."""
import os
import sheetfile
from sheetfile import ROOT


def text(c):
    return '' if c is None else f'{c:.7g}' if isinstance(c, float) else str(c)


def write(sheet, head, rows, book='game'):
    sheetfile.write(book, sheet, [[text(c) for c in r] for r in [head, *rows]])


def read(sheet, book='game'):
    """All rows as lists of texts, or None when the sheet does not exist."""
    return sheetfile.read(book, sheet) if os.path.exists(sheetfile.path(book, sheet)) else None


def table(sheet, book='game', first=0, last=None):
    """Rows as dictionaries by header; first and last cut out one of several blocks side by side."""
    R = read(sheet, book)
    if R is None:
        return None
    cut = lambda r: (r + [''] * 99)[first : last or max(map(len, R))]
    head = cut(R[0])
    return [dict(zip(head, cut(r))) for r in R[1:] if any(cut(r))]


def side_by_side(*blocks):
    """[(first column, head, rows), ...] -> head, rows of one sheet; the blocks stand at their columns."""
    n = max(len(b[2]) for b in blocks)
    out = []
    for i in range(-1, n):
        row = []
        for col, head, rows in blocks:
            row += [''] * (col - len(row))
            row += head if i < 0 else list(rows[i]) if i < len(rows) else [''] * len(head)
        out.append(row)
    return out[0], out[1:]


def col(letter):
    return ord(letter) - 65


def up(sheet, rows, key):
    return {r[key]: r for r in rows}
