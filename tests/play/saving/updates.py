#!/usr/bin/env python3
"""Rooms that a child has played in, opened with other content: updates.py GAME STORY [--times 200] [--seed 1]

  points     some changes, each after what a child has done, and back again
  changes    after some play, half of the times with dolls on a trip: furniture and rooms get other names, things and furniture are
             moved, exchanged, added or taken away; and back again

Nothing of the child's is then gone, there twice, hidden or taken off.
"""
import glob
import json
import os
import re
import sys
import tempfile
from collections import Counter

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, os.path.dirname(HERE))
import months  # noqa: E402
from rooms import name, open_locks  # noqa: E402
from run import Failed  # noqa: E402
from story import WANTED, tell  # noqa: E402

CONTENT = {os.path.basename(path): open(path).read() for path in glob.glob(os.path.join(HERE, '../../../content/**/*.json'), recursive=True)}
FLOUR = re.search(r' *{"blueprint": "Carried", "name": "Flour".*?},\n', CONTENT['HomeKitchen.json'], re.DOTALL)[0]
PANTRY = """{"blueprint": "Room", "name": "Pantry", "left": 816, "right": 840, "backdrop": "home-cellar", "toLeft": "Kitchen", "back": "Living",
 "saved": [{"blueprint": "Shelf", "name": "Board", "position": [9, 3], "width": 3, "children": [%s]}]}""" % FLOUR.rstrip(',\n')
SOFA = ('HomeLiving.json', '"name": "Sofa"', '"name": "Couch"')

# What a child has done, what changes then, and what is otherwise afterwards. All else is as it was left, there and back.
POINTS = {
    'on a trip': ('Home', ['scene 2_Village', 'settle', 'step 10', 'call Sam ZDShareItem UpdateCurrentGame'], [SOFA], []),
    'built asleep': ('4_Fairy', ['room KidsRoom 0', 'step 10', 'carry GoldenCradle/Pillow/Poppy to 440 0.6'],
                     [('FairyKidsRoom.json', '"name": "GoldenCradle"', '"name": "SilverCradle"')], []),
    'two of one name': ('Home', ['room Living 0.5', 'step 10', 'carry Sam to 112 0.5'], [SOFA], []),
    'into a new room': ('Home', [], [('HomeKitchen.json', FLOUR, ''), ('HomePantry.json', '', PANTRY), ('Home.json', '{"blueprint": "HomeKitchen"}', '{"blueprint": "HomeKitchen"}, {"blueprint": "HomePantry"}')],
                        ['also Pantry/Board/Flour', 'no Kitchen/BakingShelf/Flour']),
    'a room gets another name': ('Home', ['room Living 1', 'step 10', 'carry Duck to Rattle'], [('', 'Living', 'Parlour')], []),
}


class Home:
    """One child's world, and the content that it is opened with."""

    def __init__(self, root, scene='Home'):
        self.root, self.scene, self.number, self.options = root, scene, 0, []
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

    def play(self, *lines, scene=None):
        """Answers where everything is."""
        self.number += 1
        day = months.Day(WANTED.game, self.root, self.number, scene or self.scene, *self.options)
        day.do(*lines, 'step 60')
        rooms = day.rooms()
        things = Counter('/'.join(holder(thing)) for thing in months.carried(day) if thing['path'].split('/')[0] in rooms)
        day.end()
        return things


def holder(thing):
    """What it lies in, and its own name."""
    path = re.sub('#[0-9]+', '', thing['path']).split('/')
    return [path[0], path[-2], path[-1]]


def differences(before, after):
    return sorted([f'no {each}' for each in (before - after).elements()] + [f'also {each}' for each in (after - before).elements()])


def points(root):
    failed = []
    for what, (scene, lines, changes, wanted) in POINTS.items():
        home = Home(tempfile.mkdtemp(dir=root), scene)
        home.play()
        home.play(*lines)
        left = home.play()
        home.update(*changes)
        found = differences(left, home.play())
        if found != wanted:
            failed.append(f'{what}: {found}')
        home.update()
        if back := differences(left, home.play()):
            failed.append(f'{what}, and back: {back}')
    if failed:
        raise Failed('\n'.join(failed))


if __name__ == '__main__':
    tell(points)
