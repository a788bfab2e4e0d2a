#!/usr/bin/env python3
"""Whatever animal answers a tap eats what is held to it: hungry.py GAME LOCATION...

An animal is a picture that shows nothing but one of the drawn animals, head and body. Toys
are carried, and do not count.
"""
import glob
import json
import os
import re
import sys
import tempfile

from run import Game

CONTENT = os.path.join(os.path.dirname(os.path.abspath(__file__)), '../../content')
SHOWN = {'store-portrait', 'hallway-peacock'}  # a portrait, and a bird behind a door


def animals():
    for path in glob.glob(f'{CONTENT}/**/*.svg', recursive=True):
        with open(path) as file:
            if re.fullmatch(r'<svg[^>]*>\s*<use href="#animal-[a-z-]+(?<!-face)"[^>]*/>\s*</svg>\s*', file.read()):
                yield os.path.basename(path).removesuffix('.svg')


def parts(game, path):
    answer = game.ask(f'get {json.dumps(path)}')
    return answer['result']['components'] if answer['ok'] else []


def tapped(game, path):
    """Whose picture that is, if it answers taps and cannot be carried."""
    while path := path.rpartition('/')[0]:
        components = parts(game, path)
        if 'ZDDraggableObject' in components:
            return None
        if 'ZDClickableObject' in components:
            return path
    return None


def main(program, *locations):
    drawn, fed, faults = set(animals()) - SHOWN, 0, []
    for location in locations:
        with tempfile.TemporaryDirectory() as root:
            game = Game(program, root, ['--scene', location, '--skip-splash'])
            game.do('settle', 'step 10')
            for room in sorted({each['path'].split('/')[0] for each in game.do('find /Fixed')}):
                mouths = [each['path'] for each in game.do(f'receivers {room}') if 'ZDHovering' in parts(game, each['path'])
                          and game.do(f'get {json.dumps(each["path"])} ZDHovering hoverTag')['name'] == 'Animals\\AnimalMouth']
                for picture in game.do(f'pictures {room}'):
                    owner = tapped(game, picture['path']) if picture['picture'] in drawn else None
                    if owner and any(mouth.startswith(owner) for mouth in mouths):
                        fed += 1
                    elif owner:
                        faults.append(f'{location}: nobody can feed {owner}')
            game.quit()
    print(f'{fed} animals eat')
    return '\n'.join(faults) or (0 if fed else 'no animal was found')


if __name__ == '__main__':
    sys.exit(main(*sys.argv[1:]))
