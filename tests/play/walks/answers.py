#!/usr/bin/env python3
"""Every touch gets an answer: answers.py GAME SCENE [--every N] [ROOM...]

In every room, all that takes a finger is tapped, and what can be carried is lifted and set down where it was. So is what
things are used on, such as a dish for the spoon, which may be a mere painting. Each time something moves, and something is
heard; and what stood on a ledge does not fall down. With `--every` only each Nth thing is touched.
"""
import json
import re

from rooms import name, tell_faults, too_few

LEAST = 0.01                                   # square units: less of it takes no finger
# Places that take nothing back, or where the next one comes; chains whose gems slide up; and a wig that hangs below its
# shelf.
GONE = re.compile('Oven/[A-Z][a-z]*/Place/|Chain[0-9]/|Wands/|Spring/Cup|/MeadowCarrot[0-9]|RuneBeds/|Tray/FortuneBall|Low/RainbowWig')


class Walk:
    def __init__(self, play, room):
        self.play, self.room = play, room
        self.ends = [play.do(f'room {room} {end}', 'step 5', 'room')['camera'][0] for end in (0, 1)]
        one, other = play.do('watch 90'), play.do('watch 90')
        self.moving = {*one['moved'], *other['moved']}           # by itself
        self.sounding = {*one['sounds']} & {*other['sounds']}    # again and again
        self.touched = 0

    def look(self, x):
        left, right = self.ends
        share = min(max((x - left) / (right - left), 0), 1) if right > left else 0.5
        now = self.play.do('room')
        if now['room'] != self.room or abs(now['camera'][0] - left - share * (right - left)) > 0.01:     # who comes anew turns the balloon's valve
            self.play.do(f'room {self.room} {share}', 'step 2')

    def finger(self, action, x, y, frames):
        self.play.do(f'touch 0 {action} world {x} {y}')
        return self.play.do(f'watch {frames}')

    def wait(self):
        """Until the last answer is over, or for two seconds; answers what still moves."""
        for _ in range(6):
            seen = self.play.do('watch 20')
            if not set(seen['moved']) - self.moving:
                break
        return seen

    def lacks(self, path, before, *answers):
        """What is missing in the answer to one touch."""
        moving = self.moving | {*before['moved']}
        if not any(each not in moving or each.startswith(path) for answer in answers for each in answer['moved']):
            yield 'nothing moves'
        if all({*answer['sounds']} <= self.sounding for answer in answers):
            yield 'nothing is heard'

    def has_fallen(self, thing, place):
        alike = [each['position'] for each in self.play.do(f'find {name(thing)}') if name(each) == name(thing)]
        heights = [y - place[1] for x, y, _ in alike if abs(x - place[0]) < 0.5]
        return bool(heights) and max(heights) < -0.5 and not GONE.search(thing['path'])

    def grip(self, thing):
        """Where a finger takes it. None when it is hidden now, or gone with what was touched before."""
        answer = self.play.game.ask(f'reach {thing["path"]}')
        if not answer['ok']:
            return None
        reach = answer['result']
        if not reach['seen']:                  # painted on the wall, or on the thing that it belongs to
            is_free = reach['behind'] == thing['path'] or 'fits' in thing and not reach['behind']
            now = [each['at'] for each in self.play.do(f'touchables {thing["path"].rpartition("/")[0]}') if each['path'] == thing['path']]
            at = now[0] if now else thing['at']                 # a bird flies on
            return at if is_free and 0 < at[1] < 10 else None
        return reach['at'] if reach['free'] >= LEAST else None

    def let_land(self, path):
        """The balloon opens the map by and by, and lands when that is closed."""
        if path.endswith('/TakeOff'):
            self.play.do('step 900', f'room {self.room}', 'step 600')

    def faults(self, thing):
        path = thing['path']
        self.look(thing['at'][0])              # what is painted is found only in view
        if not (grip := self.grip(thing)):
            return
        self.look(grip[0])
        before = self.wait()
        self.look(grip[0])                     # a lift may have left the room
        if not (grip := self.grip(thing)):     # something flies by
            return
        x, y = grip
        self.touched += 1
        for lack in self.lacks(path, before, self.finger('down', x, y, 6), self.finger('up', x, y, 40)):
            yield 'tapped', lack
        self.let_land(path)
        before = self.wait()
        if not thing['carried'] or not (grip := self.grip(thing)):
            return
        x, y = grip
        place = self.play.do(f'get {json.dumps(path)}')['position']
        taken, carried = self.finger('down', x, y, 20), self.finger('move', x + 0.3, y + 0.4, 8)
        is_part = lambda picture: f'{name(thing)}/' in picture
        if not any(map(is_part, carried['moved'])):
            self.finger('up', x, y, 1)         # it got away from the finger
            return
        for lack in self.lacks(path, before, taken, carried):
            yield 'lifted', lack
        self.play.do(f'touch 0 move world {x} {y}', 'step 10')
        landing = [self.finger('up', x, y, 50)]
        if any(each['path'] == name(thing) for each in self.play.do(f'find {name(thing)}')):     # in no room yet: a leaf blower blows on
            landing.append(self.play.do('watch 90'))
        if 'nothing is heard' in self.lacks(path, before, *landing):
            yield 'set down', 'nothing is heard'
        if self.has_fallen(thing, place):
            yield 'set down', 'it falls'

    def used_on(self):
        """The regions that things are used on, and do not lie in, but for mouths and hands: who has them is tapped."""
        tapped = tuple(thing['path'] + '/' for thing in self.play.things(self.room))
        regions = [each for each in self.play.do(f'receivers {self.room}')
                   if each['at'] and each['fits'] and not each['path'].startswith(tapped)]
        components = lambda path: self.play.do(f'get {json.dumps(path)}')['components']
        return [{**each, 'carried': False} for each in regions if 'ZDHovering' in components(each['path'])]

    def all_faults(self, every):
        known, tried = set(), 0
        for _ in range(2):                     # the second time, what stands in drawers that are open now
            things = [thing for thing in [*self.play.props(self.room), *self.used_on()] if thing['path'] not in known]
            known |= {thing['path'] for thing in things}
            tried += len(things[::every])
            for thing in things[::every]:
                for deed, lack in self.faults(thing):
                    yield f'{thing["path"]} is {deed}: {lack}'
        yield from too_few(self.room, self.touched, tried)
        print(f'{self.room}: {self.touched} things', flush=True)


if __name__ == '__main__':
    tell_faults(lambda play, room, every: Walk(play, room).all_faults(every))
