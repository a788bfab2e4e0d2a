#!/usr/bin/env python3
"""Rooms that a child has played in, opened with other content: updates.py GAME STORY [--times 200] [--seed 1]

  points     some changes, each after what a child has done, and back again
  groups     all furniture of all places is put into groups, and out again
  changes    after some play, half of the times with dolls on a trip: furniture and rooms get other names, things and furniture are
             moved, exchanged, added, taken away, put into groups or out of them, things into supplies; and back again

Nothing of the child's is then gone, there twice, hidden or taken off.
"""
import glob
import json
import os
import random
import re
import sys
import tempfile
from collections import Counter

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, os.path.join(HERE, '../walks'))
import months  # noqa: E402
from family import entries  # noqa: E402
from rooms import name, open_locks  # noqa: E402
from run import Failed  # noqa: E402
from story import WANTED, demand, tell  # noqa: E402

CONTENT = {os.path.basename(path): open(path).read() for path in glob.glob(os.path.join(HERE, '../../../content/**/*.json'), recursive=True)}
PATHS = {name for text in CONTENT.values() for path in re.findall(r'/Saved/([\w/]+)', text) for name in path.split('/')}
NAMES = Counter(name for text in CONTENT.values() for name in re.findall(r'"name": "(\w+)"', text))
FLOUR = re.search(r' *{"blueprint": "Carried", "name": "Flour".*?},\n', CONTENT['HomeKitchen.json'], re.DOTALL)[0]
PANTRY = """{"blueprint": "Room", "name": "Pantry", "left": 816, "right": 840, "backdrop": "home-cellar", "toLeft": "Kitchen", "back": "Living",
 "saved": [{"blueprint": "Shelf", "name": "Board", "position": [9, 3], "width": 3, "children": [%s]}]}""" % FLOUR.rstrip(',\n')
SOFA = 'HomeLiving.json', '"name": "Sofa"', '"name": "Couch"'
TINDER = '{"blueprint": "MuseumPart", "name": "Tinder", %s"kind": "tinder", "fits": "Museum\\\\Plank", "sound": "Paper"}'
STICK = '{"blueprint": "MuseumPart", "name": "FireStick", %s"kind": "fire-stick", "fits": "Museum\\\\Plank"}'
HANDED_OUT = [('VillageMuseum.json', '{"blueprint": "Supply", "name": "%sPlace", "position": [%s, 0], "holds": [\n             %s]}' % (name, x, thing % ''), thing % f'"position": [{x}, 0], ')
              for name, x, thing in (('Tinder', 0.45, TINDER), ('FireStick', -0.5, STICK))]
ODDITY = 'HomeLiving.json', '"saved": [', '"saved": [{"blueprint": "Carried", "name": "Oddity", "picture": "stage-jar", "position": [6, 1]}, '

# What a child has done, what changes then, and what is otherwise afterwards. All else is as it was left, there and back.
POINTS = {
    'on a trip': {'lines': ['room Living 0.5', 'step 10', 'pause', 'resume', 'settle', 'scene 2_Village', 'settle', 'step 10', 'call Sam ZDShareItem UpdateCurrentGame'], 'changes': [SOFA]},
    'built asleep': {'scene': '4_Fairy', 'lines': ['room KidsRoom 0', 'step 10', 'carry GoldenCradle/Pillow/Poppy to 440 0.6'],
                     'changes': [('FairyKidsRoom.json', '"name": "GoldenCradle"', '"name": "SilverCradle"')],
                     'others': ['no Glade/Floor/Chipmunk'], 'back': ['no Glade/Floor/Chipmunk']},    # it visits, and has gone by the morning
    'two of one name': {'lines': ['room Living 0.5', 'step 10', 'carry Sam to 112 0.5'], 'changes': [SOFA]},
    'a thing moves into a new room': {
        'changes': [('HomeKitchen.json', FLOUR, ''), ('HomePantry.json', '', PANTRY),
                    ('Home.json', '{"blueprint": "HomeKitchen"}', '{"blueprint": "HomeKitchen"}, {"blueprint": "HomePantry"}')],
        'others': ['also Pantry/Board/Flour', 'no Kitchen/BakingShelf/Flour']},
    'a room gets another name': {'lines': ['room Living 1', 'step 10', 'carry Duck to Rattle'], 'changes': [('', 'Living', 'Parlour')]},
    'a room goes': {
        'lines': ['room Living 1', 'step 10', 'take Duck', 'room Cellar 0.5', 'step 10', 'touch 0 move world 588 1', 'step 10', 'touch 0 up world 588 1', 'step 60'],
        'changes': [('Home.json', ',\n {"blueprint": "HomeCellar"}', '')], 'gone': 'Cellar', 'others': ['also Living/Floor/Duck'], 'back': ['also Living/Floor/Duck', 'no Cellar/Floor/Duck']},
    'a hat and its doll': {'lines': ['room Bedroom 0.5', 'step 10', 'carry SunHat to Zuri/Look/Sprites/Hat'],
                           'changes': [('HomeBedroom.json', '{"blueprint": "Zuri", ', '{"blueprint": "Zuri", "hat": "Beanie", ')],
                           'others': ['also Bedroom/Floor/Beanie'], 'back': ['also Bedroom/Floor/Beanie']},
    'a hook': {'lines': ['room Living 0', 'step 10', 'carry FoxBag to 102.3 5.5'],
               'changes': [('LivingCoatHooks.json', '"name": "Right", ', '"name": "Right", "children": [{"blueprint": "Beanie"}], ')], 'others': ['also Living/Floor/Beanie'],
               'back': ['also Living/Floor/Beanie']},
    'a chest gets another name': {'lines': ['room Living 1', 'step 10', 'carry Rattle to ToyChest'], 'changes': [('HomeLiving.json', '"name": "ToyChest"', '"name": "ToyBox"')]},
    'a chest goes': {'lines': ['room Living 1', 'step 10', 'carry Rattle to ToyChest'],
                     'changes': [('HomeLiving.json', '     {"blueprint": "LivingToyChest", "name": "ToyChest", "position": [21.35, 0.6]},', '')],
                     'others': ['also Living/Floor/Rattle', 'no Living/Inside/Rattle', 'no Living/Inside/Teddy', 'no Living/Inside/Wand'], 'back': ['also Living/Floor/Rattle', 'no Living/Inside/Rattle']},
    'furniture is put into groups': {
        'lines': ['room Living 0.5', 'step 10', 'carry Sam to 112 0.5', 'carry Ben to Sofa/Left', 'room Kitchen 1', 'step 10', 'carry Cocoa to 168 0.5', 'carry Fork to 172.9 2.7'],
        'changes': [('HomeLiving.json', '{"blueprint": "LivingSofa"', '{"name": "Corner", "children": [{"blueprint": "LivingSofa"'),
                    ('HomeLiving.json', '"right": [{"blueprint": "Nora"}]}', '"right": [{"blueprint": "Nora"}]}]}'),
                    ('HomeKitchen.json', '{"blueprint": "Shelf", "name": "Table"', '{"name": "Corner", "children": [{"blueprint": "Shelf", "name": "Table"'),
                    ('HomeKitchen.json', '{"blueprint": "Cocoa", "position": [1.1, 1.54]}]}', '{"blueprint": "Cocoa", "position": [1.1, 1.54]}]}]}')]},
    'things no longer come from supplies': {
        'scene': '2_Village', 'lines': ['room Museum 0.55', 'step 10', 'carry Tinder to 450 0.6', 'carry FireStick to Stone/Plank/Look'], 'changes': HANDED_OUT},
    'a picture goes': {'first': [ODDITY], 'lines': ['room Living 0', 'step 10', 'carry Oddity to 104 0.5'], 'others': ['no Living/Floor/Oddity'], 'back': ['no Living/Floor/Oddity'],
                       'complains': 'A save refers to asset'},
}


DOLLS = 'Sam', 'Mia', 'Nora', 'Ben', 'Zuri'     # who live at home


class Home:
    """One child's world, and the content that it is opened with."""

    def __init__(self, root, scene='Home'):
        self.root, self.scene, self.number, self.options, self.complains = root, scene, 0, [], None
        open_locks(root)

    def update(self, *changes):
        """Each names a file, a text in it, and another one for that; without a file a word that is replaced everywhere at home. None:
        as the game is shipped."""
        self.options = []
        if not changes:
            return
        folder = tempfile.mkdtemp(dir=self.root, prefix='content-')
        files = {}
        for file, text, instead in changes:
            for each in [file] if file else [each for each in CONTENT if each.startswith(self.scene)]:
                before = files.get(each, CONTENT.get(each, ''))
                if file and text not in before:
                    raise Failed(f'{file} has no {text}')
                files[each] = before.replace(text, instead) if text and file else re.sub(rf'\b{text}\b', instead, before) if text else instead
        for file, text in files.items():
            with open(os.path.join(folder, file), 'w') as out:
                out.write(text)
        self.options = ['--more-content', folder]

    def begin(self):
        self.number += 1
        return months.Day(WANTED.game, self.root, self.number, self.scene, *self.options)

    def play(self, *lines):
        """Answers where everything is."""
        day = self.begin()
        rooms = day.rooms()                    # at once: dolls that nobody looks at are soon put away
        here = [thing for thing in months.carried(day) if thing['path'].split('/')[0] in rooms]
        things = Counter('/'.join(holder(thing)) for thing in here if not is_hidden(day, thing['path']))
        self.paths = {thing['path'] for thing in here}
        self.touched = {name(thing) for thing in here if any(day.do(f'get "{thing["path"]}" ZDDraggableObject pointerDownPosition'))}
        day.do('step 60', *lines, 'step 60')
        if self.complains and self.complains not in str(day.do('problems')):
            raise Failed(f'nothing says "{self.complains}"')
        self.complains = None
        day.end()
        return things


def is_hidden(day, path):
    """Switched off where all else is to be seen: not as in a shut chest."""
    is_there = lambda path: day.do(f'get "{path}"')['active']
    return not is_there(path) and is_there(path.rpartition('/')[0])


def holder(thing):
    """What it lies in, and its own name."""
    path = re.sub('#[0-9]+|(?<=Floor)Line', '', thing['path']).split('/')
    return [path[0], path[-2], path[-1]]


def renamed(thing, changes):
    for file, text, instead in changes:
        thing = thing if file else re.sub(rf'\b{text}\b', instead, thing)
    return thing


def names(things):
    return Counter(thing.split('/')[-1] for thing in things.elements())


def differences(before, after):
    return sorted([f'no {each}' for each in (before - after).elements()] + [f'also {each}' for each in (after - before).elements()])


def points(root):
    failed = []
    for what, point in POINTS.items():
        if WANTED.times and what != list(POINTS)[WANTED.times - 1]:
            continue
        home = Home(tempfile.mkdtemp(dir=root), point.get('scene', 'Home'))
        if 'first' in point:
            home.update(*point['first'])
            home.options += ['--stage', 'saving']
        home.play(*point.get('lines', []))
        left = home.play()
        home.complains = point.get('complains')
        for when, changes, others in (what, point.get('changes', []), point.get('others', [])), (what + ', and back', [], point.get('back', [])):
            home.update(*changes)
            found = differences(Counter({renamed(thing, changes): count for thing, count in left.items()}), home.play())
            if [each for each in found if not changes or not each.startswith(f'no {point.get("gone")}/')] != others:
                failed.append(f'{when}: {found}')
    if failed:
        raise Failed('\n'.join(failed))


def own_name(entry):
    return entry.get('name', entry.get('blueprint'))


def written(place=''):
    """The rooms there, by their files."""
    rooms = {file: json.loads(re.sub(r'(^|\s)//.*', '', text)) for file, text in CONTENT.items()
             if file.startswith(place) and '{"blueprint": "Room"' in text}
    return {file: room for file, room in rooms.items() if 'saved' in room and room['name'] != 'GPS'}


def rewritten(rooms):
    return [(file, CONTENT[file], json.dumps(room)) for file, room in rooms.items()]


def alone(entry):
    """What refers to others by their paths, or they to it, would need more than one change."""
    return '/Saved/' not in json.dumps(entry) and not PATHS & {own_name(inner) for _, inner in entries([[entry]])}


def moved(entry, way, sign):
    x, y, *depth = entry['position']
    return {**entry, 'position': [x + sign * way[0], y + sign * way[1], *depth]}


def group(*pieces):
    place = pieces[0]['position']
    return {'name': 'Group', 'position': place, 'children': [moved(each, place, -1) for each in pieces]}


def supply(thing, path):
    """Hands it out, under the number that it had at its old path."""
    number = {'ZDIdentifier.ID': f'#Home:{path}'}
    return {'blueprint': 'Supply', 'name': own_name(thing) + 'Place', 'position': thing['position'],
            'holds': [{**thing, 'position': [0, 0], 'set': {**thing.get('set', {}), **number}}]}


def groups(root):
    child = months.Child(WANTED.seed)
    for scene in months.PLACES:
        home = Home(os.path.join(root, scene), scene)
        day = home.begin()
        for room in day.rooms():
            if room != 'GPS':                  # a balloon may fly away from there
                child.play(day, room)
        day.end()
        home.play()                            # what has been eaten comes home
        left, rooms = home.play(), written()
        for room in rooms.values():
            room['saved'] = [group(each) if 'position' in each and alone(each) and own_name(each) not in names(left) else each for each in room['saved']]
        for when, update in ('into groups', rewritten(rooms)), ('out of groups', []):
            home.update(*update)
            demand(differences(left, home.play()), [], f'{scene}, {when}')


def change(chance, things):
    """Builds the home otherwise: says what is, which files do it, and which names it is about."""
    rooms = written('Home')
    all_entries = [each for room in rooms.values() for each in entries([room['saved']]) if alone(each[1])]
    carried = [each for each in all_entries if own_name(each[1]) in things]
    furniture = [each for each in all_entries if each not in carried and 'name' in each[1]]
    room = chance.choice(list(rooms.values()))
    (inside, thing), (other, another), (around, piece) = *chance.sample(carried, 2), chance.choice(furniture)
    about, renames = {own_name(thing)}, []
    kind = chance.choice(['renamed', 'renamed', 'room', 'moved', 'moved away', 'exchanged', 'added', 'gone', 'emptied', 'grouped', 'ungrouped', 'handed out'])
    if kind == 'renamed':
        piece = chance.choice([each for _, each in furniture if NAMES[each['name']] == 1])
        about, renames = set(), [('', piece['name'], piece['name'] + 'Anew')]
        piece['name'] += 'Anew'
    elif kind == 'room':
        about, renames = set(), [('', room['name'], room['name'] + 'Anew')]
        return f'{room["name"]} {kind}', renames, about, renames
    elif kind == 'moved':
        chance.choice([thing, piece])['position'][0] += chance.uniform(-0.5, 0.5)
    elif kind == 'moved away':
        inside.remove(thing)
        room['saved'].append({**thing, 'position': [9, 1]})
    elif kind == 'exchanged':
        about.add(own_name(another))
        inside[inside.index(thing)], other[other.index(another)] = {**another, 'position': thing['position']}, {**thing, 'position': another['position']}
    elif kind == 'added':
        about = {'NewBall'}
        room['saved'].append({'blueprint': 'Carried', 'name': 'NewBall', 'position': [9, 1], 'picture': 'day-ball'})
    elif kind == 'gone':
        inside.remove(thing)
    elif kind == 'handed out':
        inside[inside.index(thing)] = supply(thing, things[own_name(thing)])
    elif kind == 'emptied':
        about = {piece['name']}
        around.remove(piece)
    elif kind == 'grouped':                    # with a neighbour, if it has one
        about, other = set(), chance.choice([each for beside, each in furniture if beside is around])
        around[around.index(piece)] = group(piece, *[other] * (other is not piece))
        around[:] = [each for each in around if each is not other]
    elif kind == 'ungrouped':                  # what stands on other furniture stands beside it
        about = set()
        beside, holder, around, piece = chance.choice([(beside, holder, around, piece) for beside, holder in all_entries
                                                       for around, piece in furniture if around is holder.get('children')])
        around.remove(piece)
        beside.append(moved(piece, holder['position'], 1))
    what = room['name'] if kind == 'added' else own_name(piece if kind in ('renamed', 'emptied', 'grouped', 'ungrouped') else thing)
    return f'{what} {kind}', rewritten(rooms), about, renames


def changes(root):
    """What the change is about may come and go, unless a finger has touched it. All else is where it was."""
    chance, child, home, failed = random.Random(WANTED.seed), months.Child(WANTED.seed), Home(root), []
    home.play()
    first = {path.split('/')[-1]: path for path in home.paths}
    for number in range(WANTED.times or 200):
        home.update()
        day = home.begin()
        child.play(day, chance.choice([room for room in day.rooms() if room not in ('MainMenu', 'GPS')]))
        isOnTrip = chance.random() < 0.5
        if isOnTrip:
            day.do('pause', 'resume', 'settle', 'scene 2_Village', 'settle', 'step 10')
            day.do(f'call {chance.choice(DOLLS)} ZDShareItem UpdateCurrentGame', 'pause')
        day.end()
        home.play()                            # what has been eaten comes home, and off a full table falls to the floor
        left, touched = home.play(), home.touched
        what, files, about, renames = change(chance, first)
        what = f'{number}: {what}{" on a trip" * isOnTrip}'
        about |= {path.split('/')[-1].split('#')[0] for path in home.paths if about & set(path.split('/'))}
        for when, update in (what, files), (what + ', and back', []):
            home.update(*update)
            then = Counter({renamed(thing, renames if update else []): count for thing, count in left.items()})
            now = home.play()
            found = [each for each in differences(then, now)
                     if each.split('/')[-1] not in about and not ('Garden' in each and '(Clone)' in each)]  # it rains on, and the beds grow
            found += [each for each in differences(names(left), names(now)) if each.split()[-1] in about & touched]
            if found:
                failed.append(f'{when}: {found}')
                print(failed[-1], flush=True)
    if failed:
        raise Failed(f'{len(failed)} of {WANTED.times}')


if __name__ == '__main__':
    tell(points, groups, changes)
