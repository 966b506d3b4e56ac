"""Compares the sheets that programs write with what these would write now: a change by hand would go with their next run."""
import itertools
import os
import runpy
import sys

import sheetfile


def compare(sheet, head, rows, book='game'):
    with open(sheetfile.path(sheet, book), encoding='utf-8') as f:
        there = f.read().rstrip('\n').split('\n')
    for line, (old, new) in enumerate(itertools.zip_longest(there, sheetfile.lines([head, *rows])), 1):
        if old != new:  # the others may only follow from it
            sys.exit(f'{book}/{sheet}.tsv:{line} is not what {program}.py writes: run it; what you changed belongs there')


sheetfile.write = compare
for program in ('ladders', 'equipment', 'stages', 'collection', 'liveops', 'realm'):
    runpy.run_path(os.path.join(os.path.dirname(__file__), program + '.py'), run_name='__main__')
