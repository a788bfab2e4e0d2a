#!/usr/bin/env python3
"""A child's finger trembles, and takes its time: fingers.py GAME SCENE [--every N] [ROOM...]

In every room, swipes of 0.15 to 0.5 s that begin anywhere slide the room as far as the finger went, and tap nothing. What is
carried and hears a quick tap hears one of 0.6 and of 1.2 s too, and lies where it lay. A finger that rests on a doll, where
she is and then on the floor, opens her ring of faces in 1.2 s; it stays until 3 s after the lift. Slow fingers tremble by
three pixels. With `--every` only each Nth thing that hears a tap is pressed for long, and fewer swipes are made.
"""
import json
import random
from collections import Counter

from presses import TREMBLE, Presses
from rooms import SCREENS, name, tell_faults

SLOW = 36, 72                                  # frames
SWIPES, FAR = 75, 5                            # in a room, and in the world
LAST_FACE = '/Look/Sprites/Head/Wheel/Emotions/Ring/SadLaugh'
FULL_SIZE = 0.48
SLEEPING = 2


class Fingers(Presses):
    def trembling(self, frames):
        return [TREMBLE * (frame % 2) for frame in range(frames)]

    def get(self, path, *what):
        return self.play.game.ask(' '.join(['get', json.dumps(path), *what])).get('result')

    def place(self, path):
        thing = self.get(path)
        return thing and thing['position'][:2]

    def has_left(self, path, place):
        now = self.place(path)
        return not now or max(abs(a - b) for a, b in zip(now, place)) > 0.02

    # ---- the room

    def swipe_faults(self, count):
        if self.room == 'MainMenu' or self.ends[1] - self.ends[0] < 1:     # a title does not slide
            return
        keeps_finger = lambda path: self.get(path, 'ZDClickableObject actAsBackground') is False
        for path in [thing['path'] for thing in self.play.do(f'touchables {self.room}')]:
            self.play.game.ask(f'listen {json.dumps(path)}')                  # not those of a name that three have
        chance = random.Random(self.room)
        for goes_left in [True, False] * -(-count // 2):
            self.look(self.ends[not goes_left])
            view = self.play.do('room')
            half = view['size'][0] / 2 - 0.3
            aside = chance.uniform(FAR - half, half) * (1 if goes_left else -1)
            start = [view['camera'][0] + aside, chance.uniform(0.3, 7)]
            way, frames = -FAR if goes_left else FAR, chance.randrange(9, 31)
            x, y = self.pixel_in(view, start)
            per_frame = (self.pixel_in(view, [start[0] + way, 0])[0] - x) / frames
            self.play.do('events', f'touch 0 down {x} {y}', 'step 1')
            for frame in range(1, frames + 1):
                self.play.do(f'touch 0 move {x + per_frame * frame} {y}', 'step 1')
            slid = self.play.do('room')['camera'][0] - view['camera'][0]
            carried = self.play.do('held')
            self.play.do(f'touch 0 up {x + per_frame * frames} {y}', 'step 30')
            heard = [each for each in self.play.do('events') if each['event'] in ('OnPointerDown', 'OnTapped')]
            if carried or self.play.do('room')['room'] != self.room or any(keeps_finger(each['path']) for each in heard):
                continue
            if heard:
                yield f'a swipe of {frames / 60:.2f} s at {start} taps {heard[0]["path"]}'
            wanted = min(max(-way, self.ends[0] - view['camera'][0]), self.ends[1] - view['camera'][0])
            if abs(slid - wanted) > 0.05:
                yield f'a swipe of {frames / 60:.2f} s at {start} slides the room by {slid:.2f} and not {wanted:.2f}'

    # ---- what is carried

    def tap_faults(self, path, every):
        if not self.play.game.ask(f'listen {json.dumps(path)}')['ok'] or not (at := self.spot(path)):     # a pet took it along
            return
        place = self.place(path)
        self.press(at, [0, 0, 0])
        if 'OnTapped' not in self.heard(path):
            yield f'{path} does not hear a quick tap'
            return
        self.tapped += 1
        if self.tapped % every != 1 % every:
            return
        self.play.do('step 60')
        moves = self.has_left(path, place)
        for frames in SLOW:
            self.play.do('step 90')
            if not (at := self.spot(path)):
                return
            place = self.place(path)
            self.press(at, self.trembling(frames))
            if 'OnTapped' not in self.heard(path):
                yield f'{path} does not hear a tap of {frames / 60:.1f} s'
            self.play.do('step 60')
            if not moves and not path.endswith('/Bucket') and self.has_left(path, place):      # it makes way for its castle
                yield f'{path} lay at {place}, and after a tap of {frames / 60:.1f} s at {self.place(path)}'

    # ---- dolls

    def is_open(self, doll):
        return self.get(doll + LAST_FACE)['active'] and self.get(doll + LAST_FACE, 'Transform scale')[0] > FULL_SIZE - 0.01

    def on_floor(self, path):
        """Carries the doll there, which changes her path."""
        if at := self.spot(path):
            middle = self.play.do('room')['camera'][0]
            self.play.carry([[at, [(at[0] + middle) / 2, 0.5]]])
            self.play.do('step 90')
        return self.get(path.split('/')[-1])['path']

    def ring_faults(self, path):
        doll = path.split('/')[-1]             # a finger takes her out of her seat
        if self.play.do(f'call {doll} ZDECharacterController charState') == SLEEPING:
            return
        if not (at := self.spot(path)):        # another toy hides her
            return
        self.shown += 1
        place, (x, y) = self.place(doll), self.pixel(at)
        hold = lambda frames: self.play.do(*(line for way in self.trembling(frames) for line in (f'touch 0 move {x + way} {y}', 'step 1')))
        self.play.do(f'touch 0 down {x} {y}', 'step 1')
        hold(72)
        if not self.is_open(doll):
            yield f'{path} does not show her faces'
        hold(120)
        if not self.is_open(doll):
            yield f'{path} hides her faces under the same finger'
        self.play.do(f'touch 0 up {x} {y}', 'step 170')
        if not self.is_open(doll):
            yield f'{path} hides her faces too early'
        self.play.do('step 40')
        if self.is_open(doll):
            yield f'{path} keeps showing her faces'
        if self.has_left(doll, place):
            yield f'{path} was at {place}, and is at {self.place(doll)}'

    def is_doll(self, thing):
        return 'ZDECharacterController' in (self.get(thing['path']) or {'components': []})['components']

    def dolls_on_screen(self, is_in_view):
        """Those that a finger gets there. Who is out of view may leave the room, and some stand behind ice."""
        return [thing['path'] for thing in self.play.props(self.room) if is_in_view(thing['at']) and self.is_doll(thing) and self.grip(thing)]

    def all_faults(self, every):
        carried = Counter(thing['path'] for thing in self.play.props(self.room) if thing['carried'])
        carried = [path for path, count in carried.items() if count == 1]      # two of a kind may lie on one floor
        toys = [path for path in carried if self.get(path, 'ZDDraggableObject tapDelay') > 0]
        self.tapped, self.shown, dolls = 0, 0, []
        for path in toys:
            yield from self.tap_faults(path, every)
        if carried and not self.tapped:
            yield f'{self.room}: nothing hears a tap'
        for screen in SCREENS:
            is_in_view = self.play.look(self.room, screen)
            self.play.do('step 60')
            for path in self.dolls_on_screen(is_in_view):
                if name({'path': path}) not in dolls:
                    dolls.append(name({'path': path}))
                    yield from self.ring_faults(path)
                    yield from self.ring_faults(self.on_floor(path))
                    self.play.do(f'room {self.room} {screen}', 'step 60')
        if self.shown < len(dolls):
            yield f'{self.room}: of {len(dolls)} dolls, seated and standing, only {self.shown} can be pressed'
        yield from self.swipe_faults(-(-SWIPES // every))
        print(f'{self.room}: {self.tapped} of {len(toys)} things tapped, {len(dolls)} dolls', flush=True)


if __name__ == '__main__':
    tell_faults(lambda play, room, every: Fingers(play, room).all_faults(every))
