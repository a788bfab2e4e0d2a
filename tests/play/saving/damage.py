#!/usr/bin/env python3
"""What each damaged file costs: damage.py GAME STORY [--times 40] [--seed 1]

  files      one after the other
  readonly   the game may only read its folders

One file after the other of all that the game has saved on the stage "killed" is cut, emptied, changed in one bit, closed to
the game, replaced by a folder and taken away. Prints the table of what is then not as it was left. Nothing but what a file
holds may be lost, and every doll and toy is still in the world exactly once, also after both places were saved anew. With
`--times`, only so many of the cases.
"""
import glob
import os
import pathlib
import random
import shutil
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path[:0] = [HERE, os.path.dirname(HERE)]
from interrupted import DOLLS, PLACES, ROOMS, TOYS, Child
from ordeals import demand
from run import Failed
from story import WANTED, tell

NOBODY = 65534                                 # for root no file is closed


def cut(path):
    os.truncate(path, os.path.getsize(path) * 2 // 3)


def emptied(path):
    os.truncate(path, 0)


def flipped(path):
    with open(path, 'r+b') as file:
        content = bytearray(file.read())
        if content:
            chance = random.Random(path + str(WANTED.seed))
            content[chance.randrange(min(len(content), 5000))] ^= 1 << chance.randrange(8)
        file.seek(0)
        file.write(content)


def closed(path):
    os.chmod(path, 0)


def folder(path):
    os.remove(path)
    os.makedirs(os.path.join(path, 'within'))


DAMAGES = cut, emptied, flipped, closed, folder, os.remove


def as_nobody():
    os.setgroups([])
    os.setgid(NOBODY)
    os.setuid(NOBODY)


def left(app):
    """Where everything is."""
    found = {'name': app.do('get SlotButton/Name Label text'), 'Home/Other': app.do('get Clown/Laugh')['active']}
    for place in PLACES:
        if place != app.here:
            app.go(place)
        for room in ROOMS:
            mark = app.ask(f'get {room}/Saved/Mark ZDIdentifier ID')
            found[f'{place}/{room}'] = mark['ok'] and mark['result'] < 100
        for name in DOLLS + TOYS:
            for path in app.paths(name):
                if app.do(f'get {path} ZDShareItem shareInformations')['currentGame'] == place:
                    here = place, path.split('/')[0], round(app.do(f'get {path}')['position'][0])
                    found[name] = 'twice' if name in found else here
        app.do('pause', 'resume', 'settle', 'step 10')
    return found


def play(root):
    """Two children; the second one plays. Nora lives at home now, and Sam in the village, with the bear."""
    app = Child(root).begin()
    app.do('room MainMenu', 'step 160', 'tap SlotButton', 'step 40', 'tap NewSlot', 'step 40', 'tap ProfileEditor/Panel/Name',
           'type "Zoe\\n"', 'tap Panel/Save', 'step 3', 'settle', 'step 160', 'room Hall 0', 'step 10')
    x, y, _ = app.do('get Sam/Look/Sprites/LeftHand')['position']
    app.do(f'carry Bear to {x} {y}', 'carry Rabbit to 57 1.4', 'tap Clown', 'step 60')
    for place, doll in ('Home', 'Mia'), ('Village', 'Sam'), ('Home', 'Nora'):
        if app.here != place:
            app.go(place)
        app.do(f'call {doll} ZDShareItem UpdateCurrentGame', *(f'set {room}/Saved/Mark ZDIdentifier ID 1' for room in ROOMS),
               'pause', 'resume', 'settle', 'step 10')
    app.quit()


def held(path):
    """What is in no other file."""
    if 'v4-children' in path:                  # of the first child, who does not play
        return set()
    place, name = path.split('/')[-2:]
    if name.endswith('.roominfo'):
        room = name.split('.')[0]
        return {f'{place}/{room}', *(thing for thing in DOLLS + TOYS if WHOLE[thing][:2] == (place, room))}
    return {'Other.data': {f'{place}/Other'}, 'ProfileData.data': {'name'}}.get(name, set())


def cost(source, path, damage):
    """What is not as it was left, and what is not in the world exactly once afterwards."""
    root = f'{source}-{damage.__name__}-{path.replace("/", "-")}'
    shutil.copytree(source, root)
    damage(os.path.join(root, path))
    before = None
    if os.getuid() == 0:
        for where, folders, files in os.walk(root):
            for name in ['.', *files]:
                os.chown(os.path.join(where, name), NOBODY, NOBODY)
        before = as_nobody
    try:
        app = Child(root, before=before).begin()
        found = left(app)
        app.go('Home')
        again = left(app)
        app.kill()
        lost = {what for what in WHOLE if found.get(what) != WHOLE[what]}
        gone = {what for what in DOLLS + TOYS if again.get(what, 'twice') == 'twice'}
        return lost | {f'{what} {again.get(what, "gone")}' for what in gone}
    except Failed as failure:
        return {f'the game: {failure}'}
    finally:
        shutil.rmtree(root)


def files(root):
    global WHOLE
    source = os.path.join(root, 'source')
    os.mkdir(source)
    os.chmod(root, 0o755)
    play(source)
    WHOLE = left(Child(source).begin())
    paths = sorted(os.path.relpath(os.path.join(where, name), source) for where, _, names in os.walk(source) for name in names)
    paths = [path for path in paths if '/' in path and '/cache/' not in path]
    cases = [(path, damage) for path in paths for damage in DAMAGES]
    if WANTED.times:
        cases = random.Random(WANTED.seed).sample(cases, WANTED.times)
    with ThreadPoolExecutor(3) as pool:
        costs = dict(zip(cases, pool.map(lambda case: cost(source, *case), cases)))
    for path in paths:
        found = [f'{damage.__name__}: {", ".join(sorted(costs[path, damage])) or "nothing"}' for damage in DAMAGES if (path, damage) in costs]
        if found:
            print(f'{path}:', '; '.join(found))
    # A bit that is changed within a room may even rename a doll there.
    beyond = lambda path, damage, lost: {what for what in lost if (what.split()[0] if damage is flipped else what) not in held(path)}
    more = {(path, damage.__name__): beyond(path, damage, lost) for (path, damage), lost in costs.items()}
    demand({case: lost for case, lost in more.items() if lost}, {}, 'more than itself')


def readonly(root):
    """All is as it was left, and the play goes on as ever, but nothing of it is kept, and the grown-ups are told."""
    os.chmod(root, 0o755)
    play(root)
    app = Child(root).begin()
    whole = left(app)
    app.go('Home')
    app.quit()
    folders = [os.path.join(root, name) for name in ('games', 'shared')]
    for folder in folders:
        for where, _, names in os.walk(folder):
            for path in [where, *(os.path.join(where, name) for name in names)]:
                os.chmod(path, os.stat(path).st_mode & ~0o222 | 0o444)
    content = lambda: {path: path.read_bytes() for folder in folders for path in pathlib.Path(folder).rglob('*') if path.is_file()}
    before = content()
    passing = set(glob.glob(os.path.join(tempfile.gettempdir(), 'zandrel-*')))

    app = Child(root, before=as_nobody if os.getuid() == 0 else None).begin()
    demand((app.do('get FreeSpaceWarning')['active'], app.do('get FreeSpaceWarning/Text UserInterfaceTranslator _key')), (True, 'storage_closed'), 'the note')
    app.picture('note')
    demand(left(app), whole, 'in folders that can only be read')
    app.go('Home')
    app.do('room Hall 0', 'step 10', 'carry Rabbit to 60 1.4', 'step 60')
    x = round(app.do('get Rabbit')['position'][0])
    app.do('pause', 'resume', 'settle')
    app.go('Village')
    app.go('Home')
    demand((x, round(app.do('get Rabbit')['position'][0])), (60, 60), 'until the game ends')
    app.quit()
    demand(content() == before, True, 'the folders are as they were')
    demand(set(glob.glob(os.path.join(tempfile.gettempdir(), 'zandrel-*'))) - passing, set(), 'what is left behind')


if __name__ == '__main__':
    tell(files, readonly)
