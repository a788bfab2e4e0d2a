#!/usr/bin/env python3
"""A child's finger trembles, and takes its time: fingers.py GAME SCENE [--every N] [ROOM...]

In every room, swipes of 0.15 to 0.5 s that begin anywhere slide the room as far as the finger went, and tap nothing. All that
can be carried, and a doll in each place for dolls, gets a quick tap, a slow one, two fingers of which one lifts, and a pause
under the finger: it hears the taps, and no socket or surface hears that it left; it lies where it lay, and is still seen. A
finger that rests on a doll, where she is and then on the floor, opens her ring of faces in 1.7 s; it stays until 3 s after the
lift. Slow fingers tremble by three pixels. With `--every` only each Nth thing and place is tried, and fewer swipes are made.
"""
import json
import random
from collections import Counter

from presses import TREMBLE, Presses
from rooms import SCREENS, name, tell_faults, too_few

SLOW = 36                                      # frames
LIFTED = 'OnPointerDown', 'OnPointerUp', 'OnRemovedFromSocket', 'OnBeforeSocketReceieve', 'OnOverSocketRecieve'
SWIPES, FAR = 75, 5                            # in a room, and in the world
LAST_FACE = '/Look/Sprites/Head/Wheel/Emotions/Ring/SadLaugh'
FULL_SIZE = 0.48
SLEEPING = 2
FOR_DOLLS = 'Default\\CharSit', 'Default\\CharSleep', 'Default\\CharStand'
GUESTS = [{'blueprint': body, 'name': name, 'number': number, 'set': {'ZDECharacterController.addToMenu': False}}
          for number, (name, body) in enumerate({'Guest': 'DollGirl', 'BabyGuest': 'DollBabyGirl'}.items(), 960)]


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
        def keeps_finger(path):
            paths = path, '/'.join(path.split('/')[-2:])                      # a driven cart has another one now
            return any(self.get(each, 'ZDClickableObject actAsBackground') is False for each in paths)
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

    def presses(self, at):
        """What fingers do that carry nothing, in the driver's lines."""
        x, y = self.pixel(at)
        rest = lambda frames: [line for way in self.trembling(frames) for line in (f'touch 0 move {x + way} {y}', 'step 1')]
        down, up = [f'touch 0 down {x} {y}', 'step 1'], [f'touch 0 up {x} {y}', 'step 1']
        yield 'a quick tap', [*down, 'step 2', *up]
        yield 'a slow tap', [*down, *rest(SLOW), *up]
        yield 'two fingers', [*down, f'touch 1 down {x + TREMBLE} {y}', *rest(20), *up, 'step 20', f'touch 1 up {x + TREMBLE} {y}', 'step 1']
        yield 'a pause', [*down, *rest(20), 'pause', 'resume', 'step 1']

    def press_faults(self, path):
        """No press lifts it or hides it, whatever it does at a tap."""
        if not self.play.game.ask(f'listen {json.dumps(path)}')['ok'] or not (at := self.spot(path)):     # a pet took it along
            return
        self.pressed += 1
        moves, ways = False, [what for what, _ in self.presses(at)]
        for what in ways:
            if not self.get(path) or not (at := self.spot(path)):
                return
            place = self.place(path)
            self.play.do('events', *dict(self.presses(at))[what], 'step 30')
            halfway = self.place(path)
            self.play.do('step 30', f'room {self.room}')
            if self.get(path) and self.has_left(path, place):
                self.play.do('step 60')                                       # the third tap turns the bucket over, and back
            heard = self.heard(path)
            if lifted := [event for event in heard if event in LIFTED]:
                yield f'{what} lifts {path}: {lifted}'
            if 'OnTapped' not in heard and what != 'a pause':
                yield f'{path} does not hear {what}'
            moves |= what == ways[0] and not lifted and halfway != place      # a car drives, a cot rocks
            if not self.get(path) or self.has_left(path, place) and not moves:
                yield f'{path} lay at {place}, and after {what} at {self.place(path)}'
            self.look(place[0])
            if self.get(path) and not self.play.do(f'reach {path}')['seen']:
                yield f'{path} is hidden after {what}'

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
        hold(102)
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

    def put(self, doll, place):
        """Into that socket. Answers her path, or none where she doesn't stay."""
        x, y = self.place(place)
        self.look(x)
        self.play.game.ask(f'call {json.dumps(place)} ZDSocket DiscardAll')
        self.play.do(f'set {doll} ZDDraggableObject startXPos {x}', f'set {doll} ZDDraggableObject startYPos {y}',
                     f'set {doll} ZDDraggableObject startSocket {self.get(place, "ZDIdentifier ID")}',
                     f'call {doll} ZDECharacterController ShowCharacter', f'call {doll} ZDDraggableObject ResetToInitialPosition true', 'step 60')
        path = self.get(doll)['path']
        return path if '/'.join(place.split('/')[:3]) in path else None

    def guest_faults(self, every):
        """A doll in each place for dolls."""
        places = [each['path'] for each in self.play.do(f'receivers {self.room}') if each['at']]
        kinds = {place: self.get(place) for place in places}
        places = [place for place in places if {'ZDSocket', 'ZDIdentifier'} <= set(kinds[place]['components'])
                  and self.get(place, 'ZDSocket socketTag')['name'].startswith(FOR_DOLLS)]
        for place in places[::every]:
            guest = GUESTS['ZDEAllowCharacter' in kinds[place]['components']]['name']
            if path := self.put(guest, place):
                self.seated += 1
                yield from self.press_faults(path)
            self.play.do(f'call {guest} ZDECharacterController HideCharacter', 'step 5')

    def is_doll(self, thing):
        return 'ZDECharacterController' in (self.get(thing['path']) or {'components': []})['components']

    def dolls_on_screen(self, is_in_view):
        """Those that a finger gets there. Who is out of view may leave the room, and some stand behind ice."""
        return [thing['path'] for thing in self.play.props(self.room) if is_in_view(thing['at']) and self.is_doll(thing) and self.grip(thing)]

    def all_faults(self, every):
        carried = Counter(thing['path'] for thing in self.play.props(self.room) if thing['carried'])
        carried = [path for path, count in carried.items() if count == 1]      # two of a kind may lie on one floor
        self.pressed, self.seated, self.shown, dolls = 0, 0, 0, []
        for path in carried[::every]:
            yield from self.press_faults(path)
        yield from self.guest_faults(every)
        yield from too_few(self.room, self.pressed, len(carried[::every]))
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
        print(f'{self.room}: {self.pressed} things pressed, {self.seated} of them dolls in their places', flush=True)


if __name__ == '__main__':
    tell_faults(lambda play, room, every: Fingers(play, room).all_faults(every), *GUESTS)
