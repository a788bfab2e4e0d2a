#!/usr/bin/env python3
"""A family's rooms, opened with changed content: family.py GAME [--days 45] [--seed 1]

A child plays at home for some days. Then five things are built otherwise: one that it has left alone is moved, another is taken
away, one that it has carried about is drawn anew, another fits a new place, and one is new. All five changes must be there, and
all else as the child has left it.
"""
import argparse
import glob
import json
import os
import re
import shutil
import sys
import tempfile

sys.path.insert(0, os.path.join(os.path.dirname(__file__), '../walks'))
import months  # noqa: E402
from rooms import HERE, name, open_locks  # noqa: E402

SCENE = 'Home'
NEVER_ENTERED = 'MainMenu', 'GPS', 'Cellar'    # after months nothing would lie where it was
NEW = {'blueprint': 'Carried', 'name': 'NewBall', 'position': [9, 1], 'picture': 'day-ball'}


def shipped():
    """The rooms, by their files."""
    rooms = {}
    for path in glob.glob(os.path.join(HERE, '../../content/home/*/Home*.json')):
        with open(path) as file:
            rooms[os.path.basename(path)] = json.loads(re.sub(r'(^|\s)//.*', '', file.read()))
    return {file: room for file, room in rooms.items() if 'saved' in room}


def entries(node):
    """All lists of objects in it, each with one of its objects."""
    for inner in node.values() if isinstance(node, dict) else node:
        if isinstance(inner, list):
            yield from ((inner, each) for each in inner if isinstance(each, dict) and 'position' in each)
        if isinstance(inner, (dict, list)):
            yield from entries(inner)


def look(game, root, number, *options):
    """Where each thing is on that day, with its picture and what it fits, by its name. Nothing is saved."""
    with tempfile.TemporaryDirectory(prefix='family-') as copy:
        shutil.copytree(root, copy, dirs_exist_ok=True)
        day = months.Day(game, copy, number, SCENE, *options)
        found = {}
        for thing in months.carried(day):
            position = day.do(f'get "{thing["path"]}"')['position']   # not its middle, which another picture has elsewhere
            at = thing['at'] and [round(part, 1) for part in position[:2]]
            picture = day.ask(f'get "{thing["path"]}/Look/Sprites" SpriteRenderer sprite').get('result')
            fits, pressed = (day.ask(f'get "{thing["path"]}" ZDDraggableObject {field}').get('result') for field in ('hoverTags', 'pointerDownPosition'))
            found.setdefault(name(thing), []).append((thing['path'], at, picture, json.dumps(fits), pressed))
        day.end()
        return found


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument('game', type=os.path.abspath)
    parser.add_argument('--days', type=int, default=45)
    parser.add_argument('--seed', type=int, default=1)
    wanted = parser.parse_args()
    child = months.Child(wanted.seed)
    with tempfile.TemporaryDirectory(prefix='family-') as root, tempfile.TemporaryDirectory(prefix='content-') as today:
        open_locks(root)
        first = look(wanted.game, root, 1)
        for number in range(1, wanted.days + 1):
            day = months.Day(wanted.game, root, number, SCENE)
            for room in child.chance.sample([room for room in day.rooms() if room not in NEVER_ENTERED], 2):
                child.play(day, room)
            day.end()
        left = look(wanted.game, root, wanted.days + 1)

        rooms = shipped()
        written = {each.get('name', each.get('blueprint')): (inside, each) for room in rooms.values() for inside, each in entries(room['saved'])}
        known = [thing for thing in written if len(first.get(thing, [])) == len(left.get(thing, [])) == 1 and left[thing][0][1]]
        holders = {part for places in left.values() for path, *_ in places for part in path.split('/')[:-1]}
        alone = [thing for thing in known if first[thing] == left[thing] and thing not in holders]
        played = [thing for thing in known if first[thing][0][:2] != left[thing][0][:2] and 'hovers' not in written[thing][1]]
        moved, gone = alone[:2]
        drawn = next(thing for thing in played if 'picture' in written[thing][1])
        taught = next(thing for thing in played if thing != drawn)
        print(f'after {wanted.days} days {len(alone)} things are where they were, and {len(played)} are not. '
              f'{moved} is moved, {gone} taken away, {drawn} drawn anew, and {taught} fits a new place')
        written[moved][1]['position'][0] += 0.3
        written[gone][0].remove(written[gone][1])
        written[drawn][1]['picture'] = 'day-ball'
        written[taught][1]['hovers'] = [{'hoverTag': ['Family\\New']}]
        rooms['HomeKitchen.json']['saved'].append(NEW)
        for file, room in rooms.items():
            with open(os.path.join(today, file), 'w') as out:
                json.dump(room, out)
        now = look(wanted.game, root, wanted.days + 1, '--more-content', today)

    (_, at, *_), = left.pop(moved)
    wrong = []
    if abs((new := now.pop(moved))[0][1][0] - at[0] - 0.3) > 0.11:
        wrong.append(f'{moved} is not where it is built today, but as it was at {at}: {new}')
    if left.pop(gone) and now.pop(gone, None):
        wrong.append(f'{gone} is still there')
    if now.pop('NewBall', None) is None:
        wrong.append('nothing new has come')
    (path, at, _, *rest), = left.pop(drawn)
    if (new := now.pop(drawn)) != [(path, at, 'day-ball', *rest)]:
        wrong.append(f'{drawn} looks as before, or has lost its place: {new}')
    (path, at, picture, *_), = left.pop(taught)
    new, = now.pop(taught)
    if new[:3] != (path, at, picture) or 'Family' not in new[3]:
        wrong.append(f'{taught} does not fit the new place, or has lost its own: {new}')
    wrong += [f'{thing} was left as {left.get(thing)}, and is {now.get(thing)}' for thing in left | now if left.get(thing) != now.get(thing)]
    if wrong:
        sys.exit('\n'.join(wrong))


if __name__ == '__main__':
    main()
