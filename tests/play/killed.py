#!/usr/bin/env python3
"""Kills the game again and again: killed.py GAME [--times 50] [--seed 1]

Wherever that happens, in the boot, while the pictures of the rooms are unpacked or while values are saved: the next
start finds only files that it can use.
"""
import argparse
import os
import random
import sys
import tempfile
import time

from run import Failed, Game

STORED = 'games/game/'


def boot(game, root, chance):
    print('step 700', file=game.process.stdin, flush=True)
    time.sleep(chance.uniform(0, 1))


def unpack(game, root, chance):
    """While the copy is written: it is made anew, because nothing vouches for the old one."""
    before = unpackings(root)
    print('step 700', file=game.process.stdin, flush=True)
    late = time.monotonic() + 5
    while unpackings(root) == before and time.monotonic() < late:
        time.sleep(0.001)
    time.sleep(chance.uniform(0, 0.02))


def unpackings(root):
    with open(os.path.join(root, 'log.txt')) as log:
        return log.read().count('RecompressAssetBundleAsync')


def save_values(game, root, chance):
    """The last room is stored a second after it was entered."""
    game.ask('step 700')
    for room in ('Kitchen', 'Living', 'Cellar') * 4:
        print(f'room {room}\nstep 61', file=game.process.stdin)
    game.process.stdin.flush()
    time.sleep(chance.uniform(0, 0.3))


def check(program, root):
    """A whole start, with everything that was stored."""
    game = Game(program, root, ['--stage', 'showcase'])
    game.ask('step 700')
    game.ask('settle')
    game.ask('room Cellar')
    if not game.ask('get Cellar/TreasureMap SpriteRenderer sprite')['result']:
        raise Failed('the pictures of the rooms are lost')
    game.quit()
    with open(os.path.join(root, 'log.txt')) as log:
        wrong = [line for line in log if line.startswith(('error:', 'exception:', 'warning:'))]
    if wrong:
        raise Failed('some start complained:\n' + ''.join(wrong[:10]))
    left = [file for folder, _, files in os.walk(os.path.join(root, STORED)) for file in files if file.endswith('.damaged')]
    if left:
        raise Failed(f'damaged files: {left}')


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument('game')
    parser.add_argument('--times', type=int, default=50)
    parser.add_argument('--seed', type=int, default=1)
    wanted = parser.parse_args()
    chance = random.Random(wanted.seed)
    program = os.path.abspath(wanted.game)
    with tempfile.TemporaryDirectory(prefix='killed-') as root:
        for number in range(wanted.times):
            act = (boot, unpack, save_values)[number % 3]
            if act is unpack:
                vouching = os.path.join(root, STORED, 'cache/ResourceLoaderProvider.json')
                if os.path.exists(vouching):
                    os.remove(vouching)
            game = Game(program, root, ['--stage', 'showcase'])
            act(game, root, chance)
            game.process.kill()
            game.process.wait()
        try:
            check(program, root)
        except Failed as failure:
            sys.exit(str(failure))


if __name__ == '__main__':
    main()
