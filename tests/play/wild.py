#!/usr/bin/env python3
"""Plays like a wild child: wild.py GAME SCRIPT [--seconds 60] [--seed 1]

Three fingers press, carry, throw and slide in every room, between pauses, back keys and restarts. What it did
is written to SCRIPT, which run.py plays again and shrink.py makes shorter. Fails when the game does, when it logs
an error, and when a thing is lost or hangs in the air at the end.
"""
import argparse
import os
import random
import sys
import tempfile
from collections import Counter

from run import Failed, Game

OPTIONS = '--skip-splash --scene Showcase'


class Child:
    def __init__(self, program, script, root, seed):
        self.program, self.script, self.root = program, script, root
        self.game = Game(program, root, OPTIONS.split())
        self.chance = random.Random(seed)
        self.down = {}                         # finger: where it is
        self.ask(f'seed {seed}')
        self.ask('settle')
        self.size = self.ask('get Device Device screen')
        self.rooms = self.ask('get ZDGeneralGameManager ZDGeneralGameManager rooms')
        self.things = self.find_things()
        self.names = {thing['path'].split('/')[-1] for thing in self.things}

    def ask(self, line):
        if line.split()[0] not in ('find', 'get', 'log'):      # they change nothing
            print(line, file=self.script, flush=True)
        answer = self.game.ask(line)
        if not answer['ok']:
            raise Failed(f'{line}: {answer["error"]}')
        return answer['result']

    def find_things(self):
        """Everything that can be carried, with a path that names only it."""
        seen, things = Counter(), []
        for found in self.ask('find /'):
            path = found['path']
            seen[path] += 1
            found['name'] = f'"{path}#{seen[path]}"'
            twins = self.game.ask(f'get "{path}"')             # refused when there are several
            if not twins['ok']:
                twins = self.game.ask(f'get {found["name"]}')
            else:
                found['name'] = f'"{path}"'
            if 'ZDDraggableObject' in twins['result']['components']:
                things.append(found)
        return things

    def somewhere(self):
        """Mostly something in sight that can be carried; else any other thing or just a place."""
        seen = [found for found in self.seen if found['screen']]
        carried = [found for found in seen if found['path'].split('/')[-1] in self.names]
        pick = self.chance.random()
        if pick < 0.6 and carried:
            seen = carried
        if pick < 0.8 and seen:
            x, y, width, height = self.chance.choice(seen)['screen']
            return x + width * self.chance.uniform(0.3, 0.7), y + height * self.chance.uniform(0.3, 0.7)
        return self.chance.uniform(0, self.size[0]), self.chance.uniform(0, self.size[1])

    def touch(self, finger, action, place):
        self.ask(f'touch {finger} {action} {place[0]:.0f} {place[1]:.0f}')
        self.down[finger] = place
        if action == 'up':
            del self.down[finger]

    def gesture(self, finger, frames):
        """What one finger does in these frames: each touch takes one."""
        if finger not in self.down:
            if self.chance.random() < 0.3:
                return
            self.touch(finger, 'down', self.somewhere())
            frames -= 1 + self.chance.choice((0, 0, 20))       # a long press picks up what can also be tapped
            if self.chance.random() < 0.2:
                return self.touch(finger, 'up', self.down[finger])
        start, end = self.down[finger], self.somewhere()
        steps = self.chance.randint(2, 40)
        for step in range(1, min(steps, frames - 1) + 1):
            self.touch(finger, 'move', [a + (b - a) * step / steps for a, b in zip(start, end)])
        if self.chance.random() < 0.7:
            self.touch(finger, 'up', self.down[finger])

    def lift_all(self):
        for finger in list(self.down):
            self.touch(finger, 'up', self.down[finger])

    def interrupt(self):
        what = self.chance.random()
        if what < 0.05:
            self.ask('pause')                  # which lifts all fingers
            self.ask('resume')
            self.down.clear()
        elif what < 0.07:
            self.ask('back')
        elif what < 0.10:
            room = self.chance.choice(self.rooms)['RoomName']
            self.ask(f'room {room} {self.chance.random():.2f}')

    def play(self, seconds):
        for room in self.rooms:
            self.ask(f'room {room["RoomName"]} {self.chance.random():.2f}')
            left = int(seconds * 60 / len(self.rooms))
            while left > 0:
                frames = min(left, self.chance.randint(20, 100))
                left -= frames
                self.seen = self.ask('find /')
                for finger in range(3):
                    self.gesture(finger, frames)
                self.ask(f'step {frames}')
                self.interrupt()
            self.check_log()
        self.lift_all()

    def restart(self):
        self.lift_all()
        self.ask('step 60')
        print('restart', file=self.script)
        self.game.quit()
        self.game = Game(self.program, self.root, OPTIONS.split())
        self.ask('settle')

    def check_log(self):
        wrong = [line['text'] for line in self.ask('log') if line['level'] in ('error', 'exception')]
        if wrong:
            raise Failed('logged: ' + '\n            '.join(dict.fromkeys(wrong)))

    def check_things(self):
        """All things are still there, inside a room, and stay where they are when they are let go again."""
        self.ask('step 2400')                  # what was thrown away comes back after half a minute
        things = self.find_things()
        lost = Counter(thing['path'].split('/')[-1] for thing in self.things)
        lost.subtract(thing['path'].split('/')[-1] for thing in things)
        wrong = [f'{name} is gone' for name, count in lost.items() if count > 0]
        active = [thing for thing in things if thing['active']]
        for thing in active:
            x, y, _ = thing['position']
            if not any(room['leftLimit'] <= x <= room['rightLimit'] for room in self.rooms) or not -3 < y < 12:
                wrong.append(f'{thing["path"]} lies outside of all rooms, at {x}, {y}')
            if self.ask(f'get {thing["name"]} ZDDraggableObject isMoving'):
                wrong.append(f'{thing["path"]} believes that it is held')
        for thing in active:
            parent = self.game.ask(f'get "{thing["path"].rpartition("/")[0]}"')
            if not parent['ok'] or 'ZDSocket' not in parent['result']['components']:
                self.ask(f'call {thing["name"]} ZDDraggableObject BeginDrop')
        self.ask('step 120')
        later = {thing['path']: thing for thing in self.find_things()}
        for thing in active:
            now = later.get(thing['path'], thing)
            if now['position'][1] < thing['position'][1] - 0.1:
                wrong.append(f'{thing["path"]} hung in the air at {thing["position"]} and fell to {now["position"]}')
        if wrong:
            raise Failed('\n    '.join(wrong))


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument('game')
    parser.add_argument('script')
    parser.add_argument('--seconds', type=float, default=60)
    parser.add_argument('--seed', type=int, default=1)
    wanted = parser.parse_args()
    os.makedirs(os.path.dirname(os.path.abspath(wanted.script)), exist_ok=True)
    with open(wanted.script, 'w') as script, tempfile.TemporaryDirectory(prefix='wild-') as root:
        print('# options:', OPTIONS, file=script)
        child = None
        try:
            child = Child(os.path.abspath(wanted.game), script, root, wanted.seed)
            child.play(wanted.seconds / 2)
            child.restart()
            child.play(wanted.seconds / 2)
            child.check_log()
            child.check_things()
            child.check_log()
            child.game.quit()
        except Failed as failure:
            if child:
                child.game.process.kill()
            with open(os.path.join(root, 'log.txt')) as log:
                print(''.join(log.readlines()[-60:]), end='')
            print(f'{failure}\nseed {wanted.seed}; play it again: tests/play/run.py {wanted.game} {wanted.script}')
            return 1
    return 0


if __name__ == '__main__':
    sys.exit(main())
