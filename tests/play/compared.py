#!/usr/bin/env python3
"""What compare.py tells of two builds: compared.py GAME

Nothing when they are the same, and one line for what one changed file does.
"""
import os
import shutil
import subprocess
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor

from broken import HERE, change, other_game

STAGE = os.path.join(HERE, '../stages/shelf/ShelfStage.json')
# What is changed on the stage, how both builds are played then, and what is told.
CASES = [
    ('', '', [], []),
    ('"Otto", "position": [15, 1]', '"Otto", "position": [15, 1.5]', ['--only', 'carry'],
     ['ShelfStage Hall carry: Hall/Saved/Otto: ends Hall/Saved 63.0 1.0 -> Hall/Saved 63.0 1.5']),
]


def fault(program, case):
    before, now, how, lines = case
    with tempfile.TemporaryDirectory(prefix='compared-') as root:
        change(before, now)(shutil.copy(STAGE, root))
        other = other_game(program, root, '--more-content', root)
        answer = subprocess.run([sys.executable, '-B', os.path.join(HERE, 'walks/compare.py'), program, other, 'ShelfStage', 'Hall', *how], stdout=subprocess.PIPE, text=True)
    if answer.stdout.splitlines() != lines or answer.returncode != bool(lines):
        return f'With {now or "nothing else"} it ends with {answer.returncode} and says {answer.stdout}'


if __name__ == '__main__':
    with ThreadPoolExecutor() as together:
        faults = list(filter(None, together.map(lambda case: fault(os.path.abspath(sys.argv[1]), case), CASES)))
    sys.exit('\n'.join(faults) or None)
