#!/usr/bin/env python3
"""What saves must come through, with real processes: ordeals.py GAME ORDEAL [--times 50] [--seed 1]

  rounds     ten times play, pause, kill and start
  kills      killed at random moments of saving, loading and travelling, so many times
  troubles   a full disk, and a lock that another process holds
  windows    four windows on one folder save at the same moment
  siblings   two apps hand a dressed doll to and fro
  assets     the shared asset file of the shipped game stays small

All but the last play on the stage "saving".
"""
import fcntl
import glob
import json
import os
import random
import resource
import signal
import struct
import sys
import time
from collections import Counter

HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, os.path.dirname(HERE))
from run import Failed
from story import WANTED, Player, tell

GAMES = 'North', 'South', 'FarNorth'
SAM = 1001                                     # his number in all games


def demand(found, wanted, what):
    if isinstance(found, Counter) and found != wanted:
        raise Failed(f'{what}: {list(found - wanted)} too many, {list(wanted - found)} missing')
    if found != wanted:
        raise Failed(f'{what}: {found}, not {wanted}')


class App(Player):
    def __init__(self, root, scene, *options, before=None, frames=10):
        super().__init__(root, '--scene', scene, *options, before=before)
        if frames:
            self.do(f'step {frames}')

    def give_to_sam(self, thing, socket):
        self.do('room Hall 1', 'step 10')
        x, y, _ = self.do(f'get Sam/Look/Sprites/{socket}')['position']
        self.do(f'carry {thing} to {x} {y}')

    def send(self, *lines):
        """Without waiting."""
        print(*lines, sep='\n', file=self.process.stdin, flush=True)

    def problems(self):
        return [line['text'] for line in self.do('problems')]


def shared(root, *names):
    return os.path.join(root, 'shared', 'v4', *names)


def resets(root):
    with open(shared(root, 'Save.json')) as file:
        return json.loads(file.read().split('\n')[1])['lastReset']


def holders(root, number):
    """The games whose index lists that character."""
    found = []
    for path in glob.glob(shared(root, 'SharedObjects', '*.objects.meta')):
        with open(path, 'rb') as index:
            while index.read(8):
                for _ in ('currentGame', 'originGame'):
                    index.read(index.read(1)[0])
                if struct.unpack('<ii', index.read(8))[1] == number:
                    found.append(os.path.basename(path).split('.')[0])
    return found


def rounds(root):
    chance, picture, sizes = random.Random(WANTED.seed), os.path.join(root, 'hall.png'), set()
    everything = lambda: Counter(thing['path'] for thing in app.do('find /Saved') if '/sound_' not in thing['path'])
    app = App(root, 'North')
    app.do('room Hall 0', 'step 10')
    for number in range(10):
        for thing in 'Bear', 'Stone':
            app.do(f'carry {thing} to {chance.uniform(49, 55)} {chance.uniform(0.8, 4)}')
        app.do(f'tap {chance.choice(["Lamp", "Book"])}', 'step 60', f'screenshot {picture}')
        before = everything()
        app.do('pause')
        demand(app.problems(), [], f'problems in round {number}')
        app.kill()
        if number > 0:
            sizes.add(tuple(os.path.getsize(shared(root, 'North', room + '.roominfo')) for room in ('Yard', 'MainMenu')))

        app = App(root, 'North')
        app.do('room Hall 0', 'step 60', f'compare {picture}')
        demand(everything(), before, f'things after round {number}')
    demand(len(sizes), 1, f'sizes of the untouched rooms {sizes}')


def kills(root):
    """Each save writes its number into two rooms, and takes Sam."""
    chance = random.Random(WANTED.seed)
    marks = [f'{room}/Saved/Mark ZDIdentifier ID' for room in ('Hall', 'Yard')]
    change = lambda number: [*(f'set {mark} {number}' for mark in marks), 'call Sam ZDShareItem UpdateCurrentGame']

    def timed(*lines):
        start = time.monotonic()
        app.do(*lines)
        return time.monotonic() - start

    for game in GAMES:
        app = App(root, game)
        if game == 'North':
            app.give_to_sam('Teddy', 'LeftHand')
        app.do(*change(1))
        saving = timed('pause')
        loading = timed('resume', 'step 3', f'scene {game}', 'step 5')
        app.kill()
    first_resets, may_be = resets(root), {game: {1} for game in GAMES}
    outcomes = {'old': 0, 'new': 0}

    times = WANTED.times or 50
    for number in range(2, times + 3):
        game = chance.choice(GAMES)
        app = App(root, game)
        found = {app.do(f'get {mark}') for mark in marks}
        if len(found) != 1 or not found <= may_be[game]:
            raise Failed(f'after kill {number - 2} the rooms of {game} are of save {found}, not of one of {may_be[game]}')
        if len(may_be[game]) > 1:
            is_new = found == {max(may_be[game])}
            outcomes['new' if is_new else 'old'] += 1
            saving *= 0.8 if is_new else 1.5   # so the kills keep falling inside the save, however busy the machine is
        may_be[game] = found
        demand(app.problems(), [], f'problems after kill {number - 2}')
        demand(resets(root), first_resets, 'resets')
        demand(len(holders(root, SAM)), 1, f'games that hold Sam after kill {number - 2}')
        demand(len(app.paths('Sam')), 1, 'Sams')
        demand(['Sam/' in path for path in app.paths('Teddy')], [True], 'the teddy is in his hand')

        act = number % 4
        if act < 3:
            app.do(*change(number))
            may_be[game].add(number)
        if act < 2:
            app.send('pause')
            time.sleep(chance.uniform(0, 1.5 * saving))
        else:                                  # a trip, with and without the save before it
            app.send(*(['pause'] if act == 2 else []), f'scene {chance.choice(GAMES)}', 'step 5')
            time.sleep(chance.uniform(0, loading + saving))
        app.kill()
    print(f'{times} kills; of the interrupted saves {outcomes["old"]} left the old state, {outcomes["new"]} the new')


def troubles(root):
    x = lambda: round(app.do('get Bear')['position'][0])
    app = App(root, 'North')
    app.do('room Hall 0', 'step 10', 'carry Bear to 49 1.4')
    app.quit()

    # No file of this game may grow beyond a few thousand bytes, not even its log.
    def fill_disk():
        signal.signal(signal.SIGXFSZ, signal.SIG_IGN)
        os.dup2(os.open(os.devnull, os.O_WRONLY), 2)
    app = App(root, 'North', before=fill_disk)
    resource.prlimit(app.process.pid, resource.RLIMIT_FSIZE, (4000, 4000))
    app.do('room Hall 0', 'step 10', 'carry Bear to 56 0.6', 'pause', 'resume', 'step 10')
    problems = app.problems()
    demand([text.startswith('cannot write') for text in problems], [True], f'one line about the disk in {problems}')
    demand(x(), 56, 'the bear on screen')
    app.do('room Hall 0', 'step 10', 'carry Bear to 58 0.6')
    demand(x(), 58, 'the bear after more play')
    app.quit()

    app = App(root, 'North')
    demand((x(), app.problems()), (49, []), 'the last good save')
    app.do('room Hall 0', 'step 10', 'carry Bear to 56 0.6', 'log')
    with open(shared(root, 'assetsData.lock')) as lock:
        fcntl.flock(lock, fcntl.LOCK_EX)
        saved = os.stat(shared(root, 'North', 'Hall.roominfo')).st_ino
        app.send('pause')
        while 'Waiting for another game' not in open(app.log.name).read():
            demand(app.process.poll(), None, 'the end of the game')
            demand(os.stat(shared(root, 'North', 'Hall.roominfo')).st_ino, saved, 'the file behind the lock')
            time.sleep(0.02)
        time.sleep(0.3)
    app.process.stdout.readline()
    demand(sum('Waiting' in line['text'] for line in app.do('log')), 1, 'lines about the lock')
    app.kill()
    app = App(root, 'North')
    demand((x(), app.problems()), (56, []), 'the save that had to wait')


def windows(root):
    apps = [App(root, 'North') for _ in range(4)]
    for _ in range(30):
        for app in apps:
            app.send('pause', 'resume', 'step 6')
        for app in apps:
            for _ in range(3):
                app.process.stdout.readline()
    demand([app.problems() for app in apps], [[]] * 4, 'problems')


def siblings(root):
    north = App(root, 'North', '--game', 'north')
    north.give_to_sam('Crown', 'Hat')
    north.give_to_sam('Teddy', 'LeftHand')
    outfit = lambda app: Counter(thing['path'].split('Sam/', 1)[1] for thing in app.do('find Sam/')
                                 if thing['active'] and '/sound_' not in thing['path'])
    dressed = outfit(north)
    demand([any(path.endswith(thing) for path in dressed) for thing in ('Crown', 'Teddy')], [True, True], 'he has them')
    north.do('pause')

    south = App(root, 'South', '--game', 'south')
    for number, (app, game) in enumerate([(south, 'South'), (north, 'North')] * 3):
        app.do('resume', 'step 10', 'room Hall 0', 'step 10', 'tap DollsButton', 'step 60', 'tap Groups/Men', 'step 90', 'carry Sam to 57 3.5')
        demand([path.split('/')[0] for path in app.paths('Sam')], ['Hall'], f'Sam in turn {number}')
        demand(outfit(app), dressed, f'what he wears in turn {number}')
        demand([len(app.paths(thing)) for thing in ('Crown', 'Teddy')], [1, 1], 'crowns and teddies')
        app.do('pause')
        demand(holders(root, SAM), [game], 'who holds Sam')
        demand(app.problems(), [], f'problems in turn {number}')


def assets(root):
    App(root, 'Home').quit()
    megabytes = os.path.getsize(shared(root, 'assetsData.assets')) / 1e6
    print(f'{megabytes:.1f} MB')
    if megabytes >= 64:
        raise Failed('too many pictures and sounds travel: trim the pictures, and keep tunes out of things that travel')


if __name__ == '__main__':
    tell(rounds, kills, troubles, windows, siblings, assets)
