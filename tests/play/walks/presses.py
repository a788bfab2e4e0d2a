#!/usr/bin/env python3
"""Every press counts, quick or slow: presses.py GAME SCENE [--every N] [ROOM...]

In every room, all that is there for a tap is pressed for 0.05, 0.2, 0.5 and 1.5 s, arrows too, with a finger that
trembles by three pixels. It hears each press. A finger that moves on from there slides the room instead. With `--every`
only each Nth thing is pressed.
"""
import json

from answers import Walk
from rooms import LEADS_AWAY, tell_faults, too_few

PRESSES = 3, 12, 30, 90                        # frames
TREMBLE = 3                                    # pixels
ELSEWHERE = LEADS_AWAY - {'ZDRoomNavigator'}
KINDS = 'ZDRoomNavigator', 'ZDClickableObject', 'PaintedSpot'
SLIDE = 12                                     # pixels a frame


class Presses(Walk):
    def spot(self, path):
        """Where a finger finds it, once the last show is over; none when it is hidden, covered or takes no more taps."""
        for _ in range(12):
            thing = next((each for each in self.play.do(f'touchables {self.room}') if each['path'] == path and each['at']), None)
            if thing:
                self.look(thing['at'][0])
                if not (at := self.grip(thing)) or not self.is_obstructed(path, at):
                    return at                  # a bat that flies behind the menu's buttons comes out again
            self.play.do('step 30')

    def takes_taps(self, path):
        return any(each['path'] == path and each['at'] for each in self.play.do(f'touchables {self.room}'))

    def is_obstructed(self, path, at):
        """The menu, or a bat that is about to fly under the finger."""
        beside = {target['path'] for target in self.play.do(f'targets {at[0]} {at[1]}')} - {path}
        return any(each.startswith('Menus/') or each.endswith('/Bat') for each in beside)

    def pixel(self, at):
        self.look(at[0])
        return self.pixel_in(self.play.do('room'), at)

    def pixel_in(self, view, at):
        left, bottom, width, height = view['screen']
        return [(left, bottom)[i] + ((at[i] - view['camera'][i]) / view['size'][i] + 0.5) * (width, height)[i] for i in (0, 1)]

    def heard(self, path):
        """What it has told since the last time. A driven cart changes the street for the lawn, and its path with that."""
        end = '/'.join(path.split('/')[-2:])
        return [each['event'] for each in self.play.do('events') if f'{each["path"]}'.endswith(end)]

    def press(self, at, ways):
        """One finger, one place a frame."""
        x, y = self.pixel(at)
        self.play.do('events')
        self.play.do(f'touch 0 down {x} {y}', 'step 1', *(line for way in ways for line in (f'touch 0 move {x + way} {y}', 'step 1')))
        camera = self.play.do('room')['camera'][0]
        self.play.do(f'touch 0 up {x + ways[-1]} {y}', 'step 2')
        return camera

    def faults(self, path, component):
        if not self.play.game.ask(f'listen {json.dumps(path)}')['ok']:      # the cart has driven off with its door
            return
        for frames in PRESSES:
            if not (at := self.spot(path)):
                return
            self.touched += 1
            self.press(at, [TREMBLE * (frame % 2) for frame in range(frames)])
            if 'OnPointerDown' not in self.heard(path):
                yield f'{path} does not hear a press of {frames / 60:.2f} s'
            self.play.do('step 150' if component == 'ZDRoomNavigator' else 'step 40')
            self.let_land(path)
        slides = self.ends[1] - self.ends[0] > 2 and self.play.do(f'get {json.dumps(path)} {component} actAsBackground')
        if not slides or not (at := self.spot(path)):
            return
        self.look(at[0])
        before = self.play.do('room')['camera'][0]
        way = SLIDE if before > sum(self.ends) / 2 else -SLIDE
        if abs(self.press(at, [way * frame for frame in range(1, 25)]) - before) < 0.5:
            yield f'{path} keeps a slide from the room'
        elif 'OnPointerDown' in self.heard(path):
            yield f'{path} takes a slide for a press'
        self.play.do('step 60')

    def toys(self):
        """The paths of all that can only be tapped, and what kind it is."""
        for thing in self.play.things(self.room):
            if thing['carried'] or not thing['at']:
                continue
            components = self.play.do(f'get {json.dumps(thing["path"])}')['components']
            kind = next((each for each in KINDS if each in components), None)
            if kind and not ELSEWHERE & set(components):
                yield thing['path'], kind

    def all_faults(self, every):
        toys, pressed = [*self.toys()][::every], 0
        for path, kind in toys:
            before = self.touched
            yield from self.faults(path, kind)
            pressed += self.touched > before
        yield from too_few(self.room, pressed, len(toys))
        print(f'{self.room}: {self.touched} presses', flush=True)


if __name__ == '__main__':
    tell_faults(lambda play, room, every: Presses(play, room).all_faults(every))
