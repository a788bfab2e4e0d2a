#!/usr/bin/env python3
"""Plays like a wild child: wild.py GAME SCRIPT [--scene Showcase] [--seconds 60] [--seed 1]

Three fingers press, carry, throw and slide in every room, between pauses, back keys and a restart. Fails when the
game does, when it logs an error, when a restart finds other things than were saved, and when at the end a thing is
lost or hangs in the air. What was done is written to SCRIPT. Afterwards
  --again          plays SCRIPT, with the same checks
  --shrink TEXT    leaves out of SCRIPT what is not needed for a failure that says TEXT
"""
import argparse
import json
import math
import os
import random
import sys
import tempfile
from collections import Counter

from run import BARE_LEG, Failed, Game

LASTING = {'ZDECharacterController', 'ZDEPetController'}
CALLED = ('FoxSpirit(Clone)', 'HareSpirit(Clone)', 'FawnSpirit(Clone)')       # by the stones, until the child goes; no save holds them
SMALL_SCREEN = os.path.join(os.path.dirname(os.path.abspath(__file__)), 'devices', 'Small.json')
# Out of sight on purpose, until won, called or taken out.
WAITING_PLACES = '/DozazBurrow/Den/', '/KeyPlace/', '/Mound/Hole/', '/Grotto/Corners/', '/CakeOven/', '/DragonOven/'


class Play:
    """A game, and what must be true of it whatever is done to it."""

    def __init__(self, program, root, scene):
        self.program, self.root, self.scene = program, root, scene
        self.start()
        self.rooms = self.ask('get ZDGeneralGameManager ZDGeneralGameManager rooms')
        self.things = self.find_things()

    def start(self):
        self.game = Game(self.program, self.root, ['--watch', '--skip-splash', '--scene', self.scene])
        self.ask('settle')

    def ask(self, line):
        answer = self.game.ask(line)
        if not answer['ok']:
            raise Failed(f'{line}: {answer["error"]}')
        return answer['result']

    def do(self, line):
        if line in ('restart', 'stay'):
            return getattr(self, line)()
        try:
            return self.game.ask(line)         # a shortened script may lift fingers that are not down
        except Failed:
            if self.game.process.returncode:
                raise
        self.start()                           # the back key has ended the game

    def restart(self):
        self.game.quit()
        self.start()

    def stay(self):
        return {'ok': True}

    def sights(self):
        """Boxes on the screen: of what can be carried, and of everything."""
        names = {name_of(thing) for thing in self.things}
        seen = [found for found in self.ask('find /') if found['screen']]
        return [found['screen'] for found in seen if name_of(found) in names], [found['screen'] for found in seen]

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
        # A fetch that ends with its scene says so.
        wrong = [line['text'] for line in self.ask('log')
                 if line['level'] in ('error', 'exception') and not line['text'].startswith(BARE_LEG)
                 and not (line['text'].startswith('FeatureManager/') and line['text'].endswith(': cancelled'))]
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


class Location(Play):
    """A shipped scene. It saves, and its things are eaten, broken and made anew; only dolls and pets last for ever."""

    def __init__(self, program, root, scene):
        super().__init__(program, root, scene)
        self.dolls = [name_of(thing) for thing in self.things
                      if LASTING & set(self.ask(f'get {json.dumps(thing["path"])}')['components'])]

    def start(self):
        self.game = Game(self.program, self.root, ['--watch', '--skip-splash', '--scene', self.scene, '--device', SMALL_SCREEN])
        self.arrive()

    def arrive(self):
        self.ask('settle')
        self.ask('step 10')
        self.game.ask('set CurrentDay ScriptableIntValue _value 7')       # no daily reward over the room

    def stay(self):
        """The child may have flown away; then it is brought back, with empty hands."""
        if self.ask('scene')['scene'] == self.scene:
            return {'ok': True}
        self.arrive()                          # first there: who turns back at once cancels what that scene asks for
        self.ask(f'scene {self.scene}')
        self.arrive()

    def find_things(self):
        return [thing for thing in self.ask('touchables') if thing['carried']]

    def sights(self):
        view = self.ask('room')
        left, bottom, width, height = view['screen']

        def boxes(things):
            shares = [[(thing['at'][i] - view['camera'][i]) / view['size'][i] + 0.5 for i in (0, 1)] for thing in things if thing['at']]
            return [[left + x * width - 10, bottom + y * height - 10, 20, 20] for x, y in shares if 0 < x < 1 and 0 < y < 1]

        things = self.ask(f'touchables {view["room"]}')
        return boxes(thing for thing in things if thing['carried']), boxes(things + self.ask(f'receivers {view["room"]}'))

    def count(self):
        """What can be carried in the rooms. Visitors leave at a save and are on the shelf after a load."""
        self.ask('pause')                      # which takes the dolls from the shelf and brings all to rest
        names = [name_of(thing).split('#')[0] for thing in self.find_things() if '/Saved/' in thing['path']]
        return Counter(name for name in names if name not in CALLED)

    def restart(self):
        self.stay()
        self.ask('step 600')                   # whatever is fading away or growing back has done so
        self.stay()
        before = self.count()
        self.check_log()
        super().restart()
        after = self.count()
        self.ask('resume')
        self.ask('step 10')
        if after != before:
            raise Failed(f'a restart has lost {dict(before - after)} and added {dict(after - before)}')

    def check(self):
        self.restart()
        self.ask('step 120')
        things = self.find_things()
        names = Counter(name_of(thing).split('#')[0] for thing in things)
        wrong = [f'{name} is there {names[name]} times' for name in self.dolls if names[name] != 1]
        for thing in things:
            parent = thing['path'].rpartition('/')[0]
            if any(place in thing['path'] for place in WAITING_PLACES):
                if thing['at'] and math.dist(thing['at'], self.ask(f'get {json.dumps(parent)}')['position'][:2]) > 3:
                    wrong.append(f'{thing["path"]} is not in its waiting place but at {thing["at"]}')
                continue
            if thing['at'] and parent.endswith(('/Saved/Floor', '/Saved/FloorLine')) and thing['at'][1] > 4:
                wrong.append(f'{thing["path"]} hangs in the air, at {thing["at"]}')
            if thing['at'] and '/Saved/' in thing['path'] and thing['at'][1] < 9000:     # a list keeps its other pages up there
                x, y = thing['at']
                if not any(room['leftLimit'] - 0.1 <= x <= room['rightLimit'] + 0.1 for room in self.rooms) or not -1 < y < 11:
                    wrong.append(f'{thing["path"]} lies outside of all rooms, at {x}, {y}')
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
        self.do(f'seed {seed}')

    def do(self, line):
        print(line, file=self.script, flush=True)
        answer = self.play.do(line)
        if not answer or answer.get('error') == 'this finger is not down':     # a film lifts them all
            self.down.clear()
        elif not answer['ok']:
            raise Failed(f'{line}: {answer["error"]}')

    def somewhere(self):
        """Mostly something in sight that can be carried; else where another finger is, any other thing or just a place."""
        if self.down and self.chance.random() < 0.1:
            return self.chance.choice(list(self.down.values()))
        carried, seen = self.sights
        pick = self.chance.random()
        if pick < 0.6 and carried:
            seen = carried
        if pick < 0.8 and seen:
            x, y, width, height = self.chance.choice(seen)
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

    def enter(self, room):
        self.do('stay')
        self.do(f'room {room["RoomName"]} {self.chance.random():.2f}')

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
            self.enter(self.chance.choice(self.play.rooms))
        elif what < 0.12:
            value = self.chance.choice(['network "none"', 'network "local"', 'language "French"', 'review "never"'])
            self.do(f'set Device Device {value}')

    def romp(self, seconds):
        """Through all rooms, with a picture about once a second."""
        for room in self.play.rooms:
            self.enter(room)
            left = int(seconds * 60 / len(self.play.rooms))
            while left > 0:
                frames = min(left, self.chance.randint(20, 100))
                left -= frames
                self.do('stay')
                self.sights = self.play.sights()
                for finger in range(3):
                    self.gesture(finger, frames)
                self.do(f'step {frames}')
                self.interrupt()
            self.play.check_log()
        for finger in list(self.down):
            self.touch(finger, 'up', self.down[finger])
        self.do('step 60')


def failure_of(program, scene, act):
    """What goes wrong when somebody acts in a new game; empty when nothing does."""
    with tempfile.TemporaryDirectory(prefix='wild-') as root:
        play = None
        try:
            play = (Play if scene == 'Showcase' else Location)(program, root, scene)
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
    parser.add_argument('--scene', default='Showcase')
    parser.add_argument('--seconds', type=float, default=60)
    parser.add_argument('--seed', type=int, default=1)
    parser.add_argument('--again', action='store_true')
    parser.add_argument('--shrink')
    wanted = parser.parse_args()

    def failure(act):
        return failure_of(os.path.abspath(wanted.game), wanted.scene, act)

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
        sys.exit(f'{text}\nTo see it again: tests/play/wild.py {wanted.game} {wanted.script} --scene {wanted.scene} --again')


if __name__ == '__main__':
    main()
