#!/usr/bin/env python3
"""Sheets of screenshots, for eyes: sheets.py GAME FOLDER rooms|panels [SHAPE or LANGUAGE...]

  rooms    both ends of every room, with the shelf open on the men
  panels   every panel, in each language that the game offers
With ImageMagick the pictures of a shape or language are laid side by side on sheets.
"""
import json
import pathlib
import shutil
import subprocess
import sys
import tempfile

from panels import WAYS, add_child, open_panels
from story import WANTED, Player

SHAPES = {'small': {'screen': [960, 540]},
          'notch': {'screen': [1200, 540], 'safeArea': [66, 15, 1134, 525], 'cutouts': [[0, 360, 66, 150]]},
          'tablet': {'screen': [1024, 768]},
          'unfolded': {'screen': [1104, 884]}}
LANGUAGES = 'English', 'German', 'Arabic', 'Japanese'
HERE = pathlib.Path(__file__).resolve().parent


def start(root, *options, screen, **device):
    return Player(root, '--skip-splash', *options, screen=screen, **{'safeArea': [0, 0, *screen], 'date': '2026-12-28 12:00', **device})


def rooms(shape, folder):
    for scene in json.loads((HERE / '../../content/scenes.json').read_text())[1:]:
        with tempfile.TemporaryDirectory() as root:
            child = start(root, '--scene', scene, **SHAPES[shape])
            child.do('settle', 'step 10', 'call CurrentDay ScriptableIntValue SetValue 7')  # no daily reward over the room
            names = [path[0] for path in (thing['path'].split('/') for thing in child.do('find /Saved')) if path[1:] == ['Saved'] and path[0] != 'MainMenu']
            for name in names:
                for end, place in enumerate(('left', 'right')):
                    child.do(f'room {name} {end}', 'step 5', 'call Groups ZDButtonListPopup Show', 'call Shelf BottomMenu SetActiveMenuGroup "AdultMale"',
                             'call Shelf BottomMenu ShowMenu', 'step 90', f'screenshot {folder}/{scene}-{name}-{place}.png',
                             'call Shelf BottomMenu HideMenu true')
            child.quit()


def panels(language, folder):
    with tempfile.TemporaryDirectory() as root:
        child = start(root, screen=[960, 540], language=language)
        add_child(child)
        for number, (room, *way) in enumerate(WAYS, 10):
            open_panels(child, room, way)
            child.do(f'screenshot {folder}/{number}.png')
            for _ in way:
                child.do('back', 'step 60')
        child.quit()


if __name__ == '__main__':
    WANTED.game, out, kind, *names = sys.argv[1:]
    WANTED.pictures = None
    take, all_names, tiles, width = {'rooms': (rooms, SHAPES, '6x8', 320), 'panels': (panels, LANGUAGES, '4x6', 480)}[kind]
    for name in names or all_names:
        folder = pathlib.Path(out, f'{kind}-{name}').resolve()
        folder.mkdir(parents=True, exist_ok=True)
        take(name, folder)
        if shutil.which('montage'):
            subprocess.run(['montage', *sorted(folder.glob('*.png')), '-tile', tiles, '-geometry', f'{width}x+3+3', f'{folder}.png'], check=True)
