#!/usr/bin/env python3
"""On screens of every shape, no button or counter covers another or leaves the safe area, and the other games cover
nobody on the title. Every room fills the widest screen, and so do the covers of its loads: screens.py GAME [FOLDER FOR PICTURES]"""
import itertools
import json
import os
import sys
import tempfile

from run import Game

HERE = os.path.dirname(os.path.abspath(__file__))
DEVICES = {
    '16-9': {'screen': [1280, 720], 'safeArea': [0, 0, 1280, 720]},
    '4-3': {'screen': [1024, 768], 'safeArea': [0, 0, 1024, 768]},
    'unfolded': {'screen': [1080, 1040], 'safeArea': [0, 0, 1080, 1040]},
    '20-9-cutout': {'screen': [1600, 720], 'safeArea': [88, 20, 1512, 700], 'cutouts': [[0, 480, 88, 200]]}}
BUTTONS = {'Button', 'ZDInterfaceButton', 'ZDSelectCharacterButton', 'CurrencyBarElement'}
ON_TITLE = {'Balloon/Picture': 'VerticalBanner(Clone)/Panel', 'MainMenu/Fixed/Sibling/Picture': 'GrownUpsButton',
            'MainMenu/Fixed/Puppy/Picture': 'CornerBanner(Clone)/Shown/Slide/Tile'}
WIDEST = [1728, 720]                           # 24:10, the widest of what is sold as 21:9
GAP = 4  # pixels of clear rim by which the pictures of two buttons may overlap


def buttons(game):
    for thing in game.ask('find /')['result']:
        if not (thing['active'] and thing['screen']):
            continue
        name = thing['path'].split('/')[-1]
        components = {full.split('.')[-1] for full in game.ask(f'get {thing["path"]}').get('result', {}).get('components', [])}
        if components & BUTTONS or name in ('Play', 'ArrowLeft', 'ArrowRight'):
            yield thing['path'], thing['screen']


def overlap(a, b):
    return all(min(a[i] + a[i + 2], b[i] + b[i + 2]) - max(a[i], b[i]) > GAP for i in (0, 1))


def faults(found, safe, at_least):
    if len(found) < at_least:
        yield f'only {len(found)} buttons are shown'
    for path, box in found:
        if any(box[i] < safe[i] - 1 or box[i] + box[i + 2] > safe[i] + safe[i + 2] + 1 for i in (0, 1)):
            yield f'{path} leaves the safe area'
    for (one, a), (other, b) in itertools.combinations(found, 2):
        if overlap(a, b):
            yield f'{one} covers {other}'


def look(program, name, device, pictures):
    with tempfile.TemporaryDirectory() as root:
        file = os.path.join(root, 'device.json')
        with open(file, 'w') as out:
            json.dump(device, out)
        game = Game(program, root, ['--skip-splash', '--stage', 'shelf', '--device', file])
        for view, commands, at_least in (
                ('title', ['settle', 'step 160'], 2),
                ('room', ['room Living 0', 'call Groups ZDButtonListPopup Show', 'step 90'], 4),
                ('field', ['room GPS 1', 'step 5'], 6),
                ('shelf', ['scene ShelfStage', 'step 90', 'room Yard 0', 'call Groups ZDButtonListPopup Show',
                           'call Shelf BottomMenu SwapGroups "AdultMale"', 'step 90'], 10)):
            for command in commands:
                if not game.ask(command)['ok']:
                    yield f'{name}: "{command}" was refused'
            if view == 'title':
                game.ask('step 120')
                boxes = {thing: game.ask(f'get {thing}')['result']['screen'] for pair in ON_TITLE.items() for thing in pair}
                yield from (f'{name}: {banner} covers {toy}' for toy, banner in ON_TITLE.items() if overlap(boxes[toy], boxes[banner])
                            and not (name == 'unfolded' and 'Puppy' in toy))  # it has no room for the puppy
            if pictures:
                game.ask(f'screenshot {pictures}/{view}-{name}.png')
            yield from (f'{name}, {view}: {fault}' for fault in faults(list(buttons(game)), device['safeArea'], at_least))
        game.ask('quit')
        game.process.wait()


def bars(program):
    """What leaves bars at the sides of a screen as wide as phones and desktops have."""
    with tempfile.TemporaryDirectory() as root, open(os.path.join(HERE, '../../content/scenes.json')) as scenes:
        file = os.path.join(root, 'device.json')
        with open(file, 'w') as out:
            json.dump({'screen': WIDEST, 'safeArea': [0, 0, *WIDEST]}, out)

        def is_narrow(thing):
            for _ in range(100):  # some come later
                if box := game.do(f'get {thing}')['screen']:
                    return box[2] < WIDEST[0] - 1
                game.do('step 1')
            return True

        game = Game(program, root, ['--device', file])
        for camera, covers in ('Splash/Camera', ('Splash/Clouds', 'Splash/Sign')), ('BootCamera', ('FirstClouds', 'Canvas/Sign')):
            game.do('set BootCamera Camera isMain false', f'set {camera} Camera isMain true')
            yield from (f'{cover} leaves bars' for cover in covers if is_narrow(cover))
            game.do(f'set {camera} Camera isMain false')
        game.quit()
        game = Game(program, root, ['--skip-splash', '--device', file])
        if is_narrow('LoadCover'):
            yield 'LoadCover leaves bars'
        for scene in json.load(scenes)[1:]:
            game.do(f'scene {scene}', 'settle', 'step 10')
            rooms = [path[0] for path in (thing['path'].split('/') for thing in game.do('find /Saved')) if path[1:] == ['Saved']]
            shown = {room: game.do(f'room {room} 0', 'room')['screen'] for room in rooms}
            yield from (f'{scene}, {room}: there are bars beside it' for room, box in shown.items() if box[2] < WIDEST[0] - 1)
            if not rooms:
                yield f'{scene} has no rooms'
        game.quit()


if __name__ == '__main__':
    pictures = sys.argv[2] if len(sys.argv) > 2 else None
    found = [fault for name, device in DEVICES.items() for fault in look(sys.argv[1], name, device, pictures)]
    found += bars(sys.argv[1])
    sys.exit('\n'.join(found) or None)
