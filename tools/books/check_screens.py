"""Checks that somebody answers each wish for a window, popup or panel: one OPENS, HANDLES or listener for its signal, not
two OPENS, and that what opens has a template. Sounds that the code names must be there, too."""
import glob
import os
import re
import sys

ROOT = os.path.join(os.path.dirname(os.path.abspath(__file__)), '../..')
files = {f: open(os.path.join(ROOT, f)).read() for f in sorted(glob.glob('game/**/*.[ch]*', root_dir=ROOT, recursive=True))}
code = re.sub(r'//.*', '', '\n'.join(files.values()))
opened = re.findall(r'\bOPENS\((\w+)', code) + re.findall(r'\bX\((\w+),', code)  # X: the list in ui/routes.h
handled = set(re.findall(r'\bHANDLES\((\w+)', code) + re.findall(r'signal<(?:\w+::)*(\w+)>\(\)\s*\.\s*add\b', code))
asked = set(re.findall(r'signal<(?:\w+::)*(\w+)>\(\)\s*\.\s*dispatch\b', code))

faults = []
for file, text in files.items():
    for name in re.findall(r'struct (\w*(?:Window|Popup|Panel)_?Signal) : (?:engine::)?Signal<', text):
        if name in asked and name not in handled and name not in opened:
            faults.append(
                f'{file}: {name} is dispatched and opens nothing. Beside its controller: OPENS({name}, ScreenIds::...,'
                ' inHome)'
            )
        if opened.count(name) > 1:
            faults.append(f'{file}: two OPENS answer {name}')
    for name in re.findall(r'sound\(\)\.(?:play|music)\("(\w+)"[,)]', text):
        if not os.path.exists(os.path.join(ROOT, f'data/sounds/{name}.ogg')):
            faults.append(f'{file}: there is no sound "{name}"')
ids = dict(re.findall(r'string_view (\w+) = "(\w+)"', code))
for name, constant, text in re.findall(r'\bOPENS\((\w+),\s*(?:ScreenIds::(\w+)|"(\w+)")', code):
    screen = ids.get(constant, text)
    if screen and not glob.glob(f'data/templates/*/{screen}.xml', root_dir=ROOT):
        faults.append(f'{name} opens "{screen}", which has no template')
print('\n'.join(faults) or 'every screen that is asked for opens')
sys.exit(bool(faults))
