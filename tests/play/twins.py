#!/usr/bin/env python3
"""Things that look the same behave the same in the places where they can meet: twins.py GAME LOCATION...

A cauldron, an altar or a machine knows a thing by its text, and a hand, a hook or a dish by its socket tags. Two things
look the same when their pictures are one icon in one set of colours, or drawings with the same content. They can meet
in one location, or when one of them travels.
"""
import collections
import glob
import json
import os
import re
import sys
import tempfile

from run import Game

# Sockets that hold only what is there from the start; and two that take whatever fits a hand, with a tag or without.
OWN = {'Garden\\Twig', 'Village\\Prize', 'Wizard\\Hole', 'Wizard\\CauldronKey', 'Wizard\\BushKey', 'Kitchen\\Larder', 'Living\\ToyChest'}
CONTENT = os.path.join(os.path.dirname(os.path.abspath(__file__)), '../../content')


def looks():
    """What each picture shows, by its name."""
    found = {}
    for path in glob.glob(f'{CONTENT}/**/icons.json', recursive=True):
        with open(path) as file:
            for name, icon in json.loads(re.sub(r'^\s*//.*', '', file.read(), flags=re.MULTILINE)).items():
                found[name] = json.dumps([icon['icon'], icon.get('colours'), icon.get('shapes'), icon.get('clip')], sort_keys=True)
    for path in glob.glob(f'{CONTENT}/**/*.svg', recursive=True):
        with open(path) as file:
            drawing = re.sub(r'<!--.*?-->|\s+', ' ', file.read(), flags=re.DOTALL)
        found[os.path.basename(path).removesuffix('.svg')] = drawing.partition('>')[2]  # without its size
    return found


def things(program, location, shown):
    """Of all that can be carried there: path, look, text with sockets, and whether it travels."""
    with tempfile.TemporaryDirectory() as root:
        game = Game(program, root, ['--scene', location, '--skip-splash'])
        game.do('settle', 'step 10')
        for part in game.do('find /Look/Sprites'):
            path = part['path'].removesuffix('/Look/Sprites')
            if path == part['path']:
                continue
            parts = game.do(f'get {json.dumps(path)}')['components']
            picture = game.do(f'get {json.dumps(part["path"])} SpriteRenderer sprite') if 'ZDDraggableObject' in parts else None
            if picture in shown:
                text = game.do(f'get {json.dumps(path)} ZDEDataHolder strings') if 'ZDEDataHolder' in parts else ''
                tags = game.do(f'get {json.dumps(path)} ZDDraggableObject socketTags')
                sockets = {tag['socketTag']['name'] for tag in tags if not tag['onlyDetectHover']} - OWN
                yield f'{location}: {path}', (shown[picture], str(game.do(f'get {json.dumps(part["path"])} SpriteRenderer color'))), (text, *sorted(sockets)), 'ZDShareItem' in parts
        game.quit()


def main(program, *locations):
    shown, alike = looks(), collections.defaultdict(list)
    for location in locations:
        for path, look, text, travels in things(program, location, shown):
            alike[look].append((path, text, travels))
    faults = [f'{one[0]} is {one[1]}, {other[0]} is {other[1]}'
              for group in alike.values() for i, one in enumerate(group) for other in group[:i]
              if one[1] != other[1] and (one[2] or other[2] or one[0].split(':')[0] == other[0].split(':')[0])]
    print(f'{sum(map(len, alike.values()))} things')
    return '\n'.join(faults) or (0 if alike else 'nothing can be carried')


if __name__ == '__main__':
    sys.exit(main(*sys.argv[1:]))
