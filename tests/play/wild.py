#!/usr/bin/env python3
"""Plays like a wild child: wild.py GAME SCRIPT [--seconds 60] [--seed 1]

Three fingers press, carry, throw and slide in every room, between pauses, back keys and a restart. Fails when the
game does, when it logs an error, and when at the end a thing is lost or hangs in the air. What was done is written
to SCRIPT. Afterwards
  --again          plays SCRIPT, with the same checks
  --shrink TEXT    leaves out of SCRIPT what is not needed for a failure that says TEXT
"""
import argparse
import os
import random
import sys
import tempfile
from collections import Counter

from run import Failed, Game

OPTIONS = '--skip-splash --scene Showcase'.split()


class Play:
    """A game, and what must be true of it whatever is done to it."""

    def __init__(self, program, root):
        self.program, self.root = program, root
        self.game = Game(program, root, OPTIONS)
        self.ask('settle')
        self.rooms = self.ask('get ZDGeneralGameManager ZDGeneralGameManager rooms')
        self.things = self.find_things()

    def ask(self, line):
        answer = self.game.ask(line)
        if not answer['ok']:
            raise Failed(f'{line}: {answer["error"]}')
        return answer['result']

    def do(self, line):
        if line != 'restart':
            try:
                return self.game.ask(line)     # a shortened script may lift fingers that are not down
            except Failed:
                if self.game.process.returncode:
                    raise                      # else the back key has ended the game: it is started again
        self.game.quit()
        self.game = Game(self.program, self.root, OPTIONS)
        self.ask('settle')

    def find_things(self):
        """Everything that can be carried, with a path that names only it."""
        everything = self.ask('find /')
        twins, seen, things = Counter(found['path'] for found in everything), Counter(), []
        for found in everything:
            path = found['path']
            seen[path] += 1
            found['name'] = f'"{path}#{seen[path]}"' if twins[path] > 1 else f'"{path}"'
            if 'ZDDraggableObject' in self.ask(f'get {found["name"]}')['components']:
                things.append(found)
        return things

    def is_held(self, thing):
        """By a socket or one of its places, a spawner, or the floor, an area where things stay wherever they are put."""
        parent = thing['path'].rpartition('/')[0]
        around = [self.game.ask(f'get "{path}"').get('result', {}) for path in (parent, parent.rpartition('/')[0]) if path]
        components = [' '.join(found.get('components', [])) for found in around]
        return (any('Socket' in text or 'Spawner' in text for text in components)
                or 'PolygonCollider' in components[0] and thing['position'][1] < 2.1)

    def check_log(self):
        wrong = [line['text'] for line in self.ask('log') if line['level'] in ('error', 'exception')]
        if wrong:
            raise Failed('logged: ' + '\n    '.join(dict.fromkeys(wrong)))

    def check(self):
        """All things are still there, inside a room, and stay where they are when they are let go again."""
        self.check_log()
        self.ask('step 2400')                  # what was thrown away comes back after half a minute
        things = self.find_things()
        lost = Counter(name_of(thing) for thing in self.things)
        lost.subtract(name_of(thing) for thing in things)
        wrong = [f'{name} is gone' for name, count in lost.items() if count > 0]
        active = [thing for thing in things if thing['active']]
        for thing in active:
            x, y, _ = thing['position']
            if not any(room['leftLimit'] <= x <= room['rightLimit'] for room in self.rooms) or not -3 < y < 12:
                wrong.append(f'{thing["path"]} lies outside of all rooms, at {x}, {y}')
            if self.ask(f'get {thing["name"]} ZDDraggableObject isMoving'):
                wrong.append(f'{thing["path"]} believes that it is held')
        loose = [thing for thing in active if not self.is_held(thing)]
        for thing in loose:
            self.game.ask(f'call {thing["name"]} ZDDraggableObject BeginDrop')     # refused when it went with another one
        self.ask('step 120')
        later = self.find_things()
        for thing in loose:
            (x, y, _), name = thing['position'], name_of(thing)
            now = min((other['position'] for other in later if name_of(other) == name), key=lambda at: abs(at[0] - x) + abs(at[1] - y) / 100)
            if now[1] < y - 0.1 and abs(now[0] - x) < 0.02:    # else it stood on an edge and slid off
                wrong.append(f'{thing["path"]} hung in the air at {x}, {y} and fell to {now[0]}, {now[1]}')
        if wrong:
            raise Failed('\n'.join(wrong))
        self.check_log()


def name_of(thing):
    return thing['path'].split('/')[-1]


class Child:
    def __init__(self, play, script, seed):
        self.play, self.script = play, script
        self.chance = random.Random(seed)
        self.down = {}                         # finger: where it is
        self.size = play.ask('get Device Device screen')
        self.names = {name_of(thing) for thing in play.things}
        self.do(f'seed {seed}')

    def do(self, line):
        print(line, file=self.script, flush=True)
        answer = self.play.do(line)
        if not answer:
            self.down.clear()
        elif not answer['ok']:
            raise Failed(f'{line}: {answer["error"]}')

    def somewhere(self):
        """Mostly something in sight that can be carried; else where another finger is, any other thing or just a place."""
        if self.down and self.chance.random() < 0.1:
            return self.chance.choice(list(self.down.values()))
        seen = [found for found in self.seen if found['screen']]
        carried = [found for found in seen if name_of(found) in self.names]
        pick = self.chance.random()
        if pick < 0.6 and carried:
            seen = carried
        if pick < 0.8 and seen:
            x, y, width, height = self.chance.choice(seen)['screen']
            return x + width * self.chance.uniform(0.3, 0.7), y + height * self.chance.uniform(0.3, 0.7)
        return self.chance.uniform(0, self.size[0]), self.chance.uniform(0, self.size[1])

    def touch(self, finger, action, place):
        self.do(f'touch {finger} {action} {place[0]:.0f} {place[1]:.0f}')
        self.down[finger] = place
        if action == 'up':
            del self.down[finger]

    def gesture(self, finger, frames):
        """What one finger does in these frames: each touch takes one."""
        if finger not in self.down:
            if self.chance.random() < 0.3:
                return
            self.touch(finger, 'down', self.somewhere())
            if self.chance.random() < 0.2:
                return self.touch(finger, 'up', self.down[finger])
            if self.chance.random() < 0.5:
                return                         # a long press picks up what can also be tapped
        start, end = self.down[finger], self.somewhere()
        steps = self.chance.randint(2, 40)
        for step in range(1, min(steps, frames - 1) + 1):
            self.touch(finger, 'move', [a + (b - a) * step / steps for a, b in zip(start, end)])
        if self.chance.random() < 0.7:
            self.touch(finger, 'up', self.down[finger])

    def interrupt(self):
        what = self.chance.random()
        if what < 0.05:
            self.do('pause')                   # which lifts all fingers
            self.do('resume')
            self.down.clear()
        elif what < 0.07:
            for line in 'back', 'step 1', 'step 1':        # in the start room it ends the game
                self.do(line)
        elif what < 0.10:
            self.do(f'room {self.chance.choice(self.play.rooms)["RoomName"]} {self.chance.random():.2f}')
        elif what < 0.12:
            value = self.chance.choice(['network "none"', 'network "local"', 'freeMB 0', 'freeMB 8000', 'language "French"', 'review "never"'])
            self.do(f'set Device Device {value}')

    def romp(self, seconds):
        """Through all rooms, with a picture about once a second."""
        for room in self.play.rooms:
            self.do(f'room {room["RoomName"]} {self.chance.random():.2f}')
            left = int(seconds * 60 / len(self.play.rooms))
            while left > 0:
                frames = min(left, self.chance.randint(20, 100))
                left -= frames
                self.seen = self.play.ask('find /')
                for finger in range(3):
                    self.gesture(finger, frames)
                self.do(f'step {frames}')
                self.interrupt()
            self.play.check_log()
        for finger in list(self.down):
            self.touch(finger, 'up', self.down[finger])
        self.do('step 60')


def failure_of(program, act):
    """What goes wrong when somebody acts in a new game; empty when nothing does."""
    with tempfile.TemporaryDirectory(prefix='wild-') as root:
        play = None
        try:
            play = Play(program, root)
            act(play)
            play.check()
            play.game.quit()
            return ''
        except Failed as failure:
            if play:
                play.game.process.kill()
            with open(os.path.join(root, 'log.txt')) as log:
                return ''.join(log.readlines()[-80:]) + str(failure)


def shrink(script, text, failure):
    with open(script) as file:
        lines = file.read().splitlines()

    def still_fails(lines):
        return text in failure(lambda play: [play.do(line) for line in lines])

    size = len(lines)
    while size:
        start = 0
        while start < len(lines):
            shorter = lines[:start] + lines[start + size:]
            if still_fails(shorter):
                lines = shorter
                with open(script, 'w') as file:
                    print('\n'.join(lines), file=file)
                print(len(lines), 'lines left', flush=True)
            else:
                start += size
        size //= 2


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument('game')
    parser.add_argument('script')
    parser.add_argument('--seconds', type=float, default=60)
    parser.add_argument('--seed', type=int, default=1)
    parser.add_argument('--again', action='store_true')
    parser.add_argument('--shrink')
    wanted = parser.parse_args()

    def failure(act):
        return failure_of(os.path.abspath(wanted.game), act)

    if wanted.shrink:
        return shrink(wanted.script, wanted.shrink, failure)
    if wanted.again:
        with open(wanted.script) as script:
            lines = script.read().splitlines()
        text = failure(lambda play: [play.do(line) for line in lines])
    else:
        os.makedirs(os.path.dirname(os.path.abspath(wanted.script)), exist_ok=True)
        with open(wanted.script, 'w') as script:
            def act(play):
                child = Child(play, script, wanted.seed)
                child.romp(wanted.seconds / 2)
                child.do('restart')
                child.romp(wanted.seconds / 2)
            text = failure(act)
    if text:
        sys.exit(f'{text}\nTo see it again: tests/play/wild.py {wanted.game} {wanted.script} --again')


if __name__ == '__main__':
    main()
