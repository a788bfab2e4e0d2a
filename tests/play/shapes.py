#!/usr/bin/env python3
"""A window that gets another shape in the middle of play shows what one shows that had it from the start: shapes.py GAME [FOLDER FOR PICTURES]"""
import json
import os
import sys
import tempfile

from run import Game

START, OTHERS = (1280, 720), ((800, 600), (1280, 540))
PAGES = {
    'title': ['room MainMenu', 'step 160'],
    'games': ['settle', 'tap TowerTop(Clone)', 'step 130'],
    'slots': ['back', 'step 4', 'tap SlotButton', 'step 60'],
    'shelf': ['back', 'step 60', 'room Living 0.5', 'step 60', 'tap DollsButton', 'step 90', 'tap Groups/Women', 'step 120'],
    'dark': ['room Cellar 1', 'step 60', 'tap LightSwitch', 'step 60', 'room Cellar 0.5', 'step 60'],
}
ALIKE = 0.01  # of the pixels may differ: some things move by chance


def pages(program, first, later):
    """Opens each page in the first shape and looks at it in the later one."""
    with tempfile.TemporaryDirectory(prefix='shapes-') as root:
        file = os.path.join(root, 'device.json')
        with open(file, 'w') as out:
            json.dump({'screen': first, 'date': '2030-05-01 12:00'}, out)
        game = Game(program, root, ['--skip-splash', '--device', file])
        game.do('settle', 'step 10')
        for page, lines in PAGES.items():
            game.do(*lines, 'shape %s %s' % later, 'step 60')
            yield page, game
            game.do('shape %s %s' % first, 'step 1')
        game.quit()


def differences(program, pictures):
    for shape in OTHERS:
        drawn = lambda page: os.path.join(pictures, f'{page}-{shape[0]}x{shape[1]}.png')
        for page, game in pages(program, shape, shape):
            game.do(f'screenshot {drawn(page)}')
        for page, game in pages(program, START, shape):
            answer = game.ask(f'compare {drawn(page)}')
            different = '0' if answer['ok'] else answer['error'].split()[0]
            if not different.isdigit() or int(different) > ALIKE * shape[0] * shape[1]:
                game.do(f'screenshot {drawn(page)[:-4]}-late.png')
                yield f'{page}, {shape[0]} x {shape[1]}: {answer["error"]}'


if __name__ == '__main__':
    with tempfile.TemporaryDirectory() as folder:
        sys.exit('\n'.join(differences(sys.argv[1], sys.argv[2] if sys.argv[2:] else folder)) or None)
