#!/usr/bin/env python3
"""On a small old phone, whatever one needs is large enough for a finger: targets.py GAME STORY

  panels   the buttons of every panel, each measured by touching all around it
  rooms    what leads from room to room, and the locks
"""
import json
import os

from rooms import HERE
from panels import WAYS, add_child, is_seen, open_panels
from story import Player, demand, tell

PHONE = {'screen': [960, 540], 'safeArea': [0, 0, 960, 540], 'dpi': 256}       # 4.3 inches
LEAST = 7 - 0.25                               # millimetres; `targets` tries four places in each
NEEDED = 'ZDRoomNavigator', 'Unlock'           # how these classes begin
IN_ROOM = '/Saved/', '/Fixed/'
SPARED = 'GameCell(Clone)', 'CarouselDot(Clone)'        # the one may be cut off by its window, the other has arrows beside it


def is_small(target):
    return min(target['wide'], target['high']) < LEAST and not target['path'].endswith(SPARED)


def panels(root):
    parent = Player(root, '--skip-splash', date='2030-05-01 12:00', **PHONE)
    parent.do('settle', 'step 160')
    add_child(parent)
    for room, *way in WAYS:
        open_panels(parent, room, way)
        panel = way[-1][0]
        targets = [target for target in parent.do('targets') if not any(part in target['path'] for part in IN_ROOM)]
        demand((len(targets) > 0, list(filter(is_small, targets))), (True, []), f'too small for a finger, with {panel}')
        crosses = [target['path'] for target in targets if target['path'].endswith('/Close')]
        for cross in crosses:
            x, y, width, height = parent.do(f'get {cross}')['screen']
            beside = f'{x + width / 2 - 33} {y + height / 2}'  # 3.3 mm from its middle
            parent.do(f'touch 0 down {beside}', 'step 4', f'touch 0 up {beside}', 'step 60')
            demand(is_seen(parent, cross), False, f'{panel}, after a tap on the rim of its cross')
        for _ in way[len(crosses):]:
            parent.do('back', 'step 60')
    parent.quit()


def rooms(root):
    with open(os.path.join(HERE, '../../content/scenes.json')) as scenes:
        names, found = json.load(scenes)[1:], 0
    for scene in names:
        child = Player(root, '--skip-splash', '--scene', scene, **PHONE)
        child.do('settle', 'step 10', 'call CurrentDay ScriptableIntValue SetValue 7')  # no daily reward over the room
        small = []
        for thing in child.do('touchables'):
            path, at = thing['path'], thing['at']
            components = child.ask(f'get {json.dumps(path)}').get('result', {'components': []})['components']
            if not at or not any(component.split('.')[-1].startswith(NEEDED) for component in components):
                continue
            sizes = [target for place in (0, 0.5, 1) if child.ask(f'room {path.split("/")[0]} {place}')['ok']
                     for target in child.do('step 3', f'targets {at[0]} {at[1]}') if target['path'] == path]
            found += bool(sizes)
            small += [path] * (bool(sizes) and all(map(is_small, sizes)))
        demand(small, [], f'too small for a finger in {scene}')
        child.quit()
    demand(found > 80, True, f'{found} signs and locks were seen')


if __name__ == '__main__':
    tell(panels, rooms)
