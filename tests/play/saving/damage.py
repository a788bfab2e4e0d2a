#!/usr/bin/env python3
"""What each damaged file costs: damage.py GAME STORY [--times 40] [--seed 1]

  files      one after the other
  readonly   the game may only read its folders

Two children have a phone, on the stage "killed"; one of them came from the cloud. One file after the other of all that it has
saved is cut, emptied, filled with noise, changed in one bit, closed to the game, replaced by a folder and taken away: once
before the second child has ever played there, and once when both have. Prints the table of what is then not as it was left.
Nothing but what a file holds may be lost, the log says so, both children are there, and in the rooms of each is every doll and
toy exactly once, also after both places were saved anew. With `--times`, only so many of the cases.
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
sys.path.append(os.path.join(os.path.dirname(HERE), 'slots'))
from cloud import PASSWORD, Device, serve
from interrupted import DOLLS, PLACES, ROOMS, TOYS, Child, slot
from ordeals import demand
from run import Failed
from story import WANTED, Player, tell

NOBODY = 65534                                 # for root no file is closed
CHILDREN = ['Ida', 'Tom']
THINGS = DOLLS + TOYS + ['Duck']
WHOLE, PLAYING = {}, {}


def cut(path):
    os.truncate(path, os.path.getsize(path) * 2 // 3)


def emptied(path):
    os.truncate(path, 0)


def noise(path):
    with open(path, 'r+b') as file:
        file.write(random.Random(path).randbytes(os.path.getsize(path)))


def flipped(path):
    with open(path, 'r+b') as file:
        content = bytearray(file.read())
        if content:
            chance = random.Random(f'{os.path.basename(os.path.dirname(path))}/{os.path.basename(path)} {WANTED.seed}')
            content[chance.randrange(min(len(content), 5000))] ^= 1 << chance.randrange(8)
        file.seek(0)
        file.write(content)


def closed(path):
    os.chmod(path, 0)


def folder(path):
    os.remove(path)
    os.makedirs(os.path.join(path, 'within'))


DAMAGES = cut, emptied, noise, flipped, closed, folder, os.remove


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
        for name in THINGS:
            for path in app.paths(name):
                item = app.ask(f'get {path} ZDShareItem shareInformations')
                if not item['ok'] or item['result']['currentGame'] == place:   # some never travel
                    x = round(app.do(f'get {path}')['position'][0])
                    here = place, path.split('/')[0] if x > 0 else 'shelf', max(x, 0)
                    found[name] = 'twice' if name in found else here
        app.do('pause', 'resume', 'settle', 'step 10')
    return found


def log_in(root, address):
    os.makedirs(root, exist_ok=True)
    os.environ.update(PLAYHOUSE_SLOT_SERVER=address, PLAYHOUSE_SLOT_PASSWORD=PASSWORD)
    device = Device.__new__(Device)
    Player.__init__(device, root, '--stage', 'killed')
    return device.log_in('Berg').reach_title()


def family(root):
    """Ida plays on the phone, and Tom was made on a tablet."""
    server = serve(pathlib.Path(root + '-cloud'))
    phone = log_in(root, server.address)
    phone.open_slots()
    phone.edit('Card1/Edit', 'Ida', 'frog')
    phone.do('back', 'step 2')
    phone.sync()
    tablet = log_in(root + '-tablet', server.address)
    tablet.open_slots()
    tablet.edit('NewSlot', 'Tom', 'tiger')
    tablet.reach_title().sync()
    tablet.quit()
    demand(sorted(phone.open_slots()), CHILDREN, 'on the phone')
    phone.quit()
    server.shutdown()


def play(root):
    """Nora lives at home now, and Sam in the village, with the bear. In each place something has another room."""
    app = Child(root).begin()
    app.do('room Hall 0', 'step 10')
    x, y, _ = app.do('get Sam/Look/Sprites/LeftHand')['position']
    app.do(f'carry Bear to {x} {y}', 'carry Rabbit to 57 1.4', 'tap Clown', 'step 60')
    to_yard(app, 'Duck')
    for place, doll in ('Home', 'Mia'), ('Village', 'Sam'), ('Home', 'Nora'):
        if app.here != place:
            app.go(place)
        if place == 'Village':
            to_yard(app, 'Fox')
        app.do(f'call {doll} ZDShareItem UpdateCurrentGame', *(f'set {room}/Saved/Mark ZDIdentifier ID 1' for room in ROOMS),
               'pause', 'resume', 'settle', 'step 10')
    app.quit()


def to_yard(app, thing):
    app.do('room Hall 0', 'step 10', f'take {thing}', 'room Yard 0', 'step 60', 'bring 100 1.4', 'release', 'step 60')


def other_child(app):
    """Takes its turn. Answers how many there are."""
    if app.here != 'Home':
        app.go('Home')
    app.do('room MainMenu', 'step 160', 'tap SlotButton', 'step 40')
    cards = [thing['path'] for thing in app.do('find Cards/Card') if thing['active'] and thing['path'].endswith('/Face')]
    if len(cards) > 1:
        app.do('tap Card2/Face', 'step 3', 'settle', 'step 160')
    return len(cards)


def worlds(app):
    """What each child finds, the one who plays first, and at last that one again, when all was saved anew."""
    found = []
    for _ in range(3):
        found.append(left(app))
        if (count := other_child(app)) != 2:
            return f'there are {count} children'
    return found


def held(source, path):
    """What is in no other file, of which child."""
    place, name = path.split('/')[-2:]
    if 'LocalSaves' in path:
        child, things = place, {'name'} if name == 'ProfileData.data' else set()
    else:
        child = path.split('v4-children/')[1].split('/')[0] if 'v4-children/' in path else PLAYING[source]
        things = {f'{place}/Other'} if name == 'Other.data' else set()
        if name.endswith('.roominfo'):
            room, whole = name.split('.')[0], WHOLE[source][child != PLAYING[source]]
            things = {f'{place}/{room}', *(thing for thing in THINGS if whole[thing][:2] == (place, room))}
    return {(child == PLAYING[source], thing) for thing in things}


def beyond(source, path, damage, lost):
    own = held(source, path)
    if damage is flipped:                      # one bit may even rename or break a doll, also one who is in another file, too
        listed = {thing for thing in THINGS if thing.encode('utf-16-le') in pathlib.Path(source, path).read_bytes()}
        own |= {(child, thing) for child, _ in own for thing in listed}
        own |= {f'{thing} {found}' for thing in listed for found in ('gone', 'twice')}
        own.add('a word about it')             # nobody can tell that a mark is another one
    return lost - own


def cost(source, path, damage):
    """What is not as it was left, and what is not in the world exactly once."""
    root = tempfile.mkdtemp(dir=os.path.dirname(source))
    shutil.copytree(source, root, dirs_exist_ok=True)
    damage(os.path.join(root, path))
    before = None
    if os.getuid() == 0:
        for where, _, names in os.walk(root):
            for name in ['.', *names]:
                os.chown(os.path.join(where, name), NOBODY, NOBODY)
        before = as_nobody
    try:
        app = Child(root, before=before).begin()
        found = worlds(app)
        if isinstance(found, str):
            return {found}
        said = any(os.path.basename(path).split('.')[0] in line['text'] for line in app.do('problems'))
        app.kill()
        lost = {(number % 2 == 0, what) for number, world in enumerate(found) for what in WHOLE[source][number] if world.get(what) != WHOLE[source][number][what]}
        gone = {f'{what} {world.get(what, "gone")}' for world in found for what in THINGS if world.get(what, 'twice') == 'twice'}
        return lost | gone | ({'a word about it'} if lost and not said else set())
    except Failed as failure:
        return {f'the game: {failure}'}
    finally:
        shutil.rmtree(root)


def files(root):
    os.chmod(root, 0o755)
    fresh, both = sources = [os.path.join(root, name) for name in ('fresh', 'both')]
    family(fresh)
    play(fresh)
    shutil.copytree(fresh, both)
    app = Child(both).begin()
    other_child(app)
    app.quit()
    play(both)
    cases = []
    for source in sources:
        shutil.copytree(source, source + '-whole')
        WHOLE[source] = worlds(Child(source + '-whole').begin())
        PLAYING[source] = slot(source)
        demand([world['Duck'][:2] for world in WHOLE[source]], [('Home', 'Yard'), ('Home', 'Yard' if source == both else 'Hall'), ('Home', 'Yard')], 'where they left the duck')
        paths = sorted(os.path.relpath(os.path.join(where, name), source) for where, _, names in os.walk(source) for name in names)
        cases += [(source, path, damage) for path in paths if '/' in path and '/cache/' not in path for damage in DAMAGES]
    if WANTED.times:
        cases = random.Random(WANTED.seed).sample(cases, WANTED.times)
    with ThreadPoolExecutor(3) as pool:
        costs = dict(zip(cases, pool.map(lambda case: cost(*case), cases)))
    for (source, path, damage), lost in costs.items():
        print(f'{os.path.basename(source)} {path} {damage.__name__}: {", ".join(sorted(map(str, lost))) or "nothing"}')
    more = {(source, path, damage.__name__): beyond(source, path, damage, lost) for (source, path, damage), lost in costs.items()}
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
