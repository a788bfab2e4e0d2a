#!/usr/bin/env python3
"""Rooms that an earlier content has saved: earlier.py GAME PLAY...

The folder `before` has some rooms and things as they were built once. There each play begins, and there it is saved.
Then it goes on with today's content, where all of it must pass.
"""
import os
import shlex
import sys
import tempfile

sys.path.insert(0, os.path.join(os.path.dirname(__file__), '..'))
from run import Game, play  # noqa: E402

HERE = os.path.dirname(os.path.abspath(__file__))


def main(game, *plays):
    failed = False
    for name in plays:
        with open(os.path.join(HERE, '..', name + '.play')) as script, tempfile.TemporaryDirectory(prefix='earlier-') as root:
            lines = script.readlines()
            earlier = Game(game, root, [*shlex.split(lines[0][len('# options:'):]), '--more-content', os.path.join(HERE, 'before')])
            earlier.do('settle', 'step 90', 'pause')   # it may complain of what only today's blueprints know
            earlier.quit()
            print(name)
            failed |= play(game, lines, root)
    return failed


if __name__ == '__main__':
    sys.exit(main(os.path.abspath(sys.argv[1]), *sys.argv[2:]))
