#!/usr/bin/env python3
"""What a finger holds stays under it: held.py GAME SCENE [--every N] [ROOM...]

In every room, all that can be carried is taken at its middle and near its four ends, and all that a press hands out.
It is held there for a while. Then the finger still has it, and touches its picture; but pet food pours itself out before any
animal that comes by. With `--every` only each Nth thing is taken.
"""
from rooms import name, tell_faults, too_few

FURTHEST = 0.35                                # from the finger to the picture
LEAST, SEEN = 0.05, 0.2                        # square units: less of it takes no finger; so much invites one
GRIPS = {'middle': 15, 'left end': 1, 'right end': 1, 'lower end': 1, 'upper end': 1}       # and for how many seconds


class Walk:
    def __init__(self, play, room):
        self.play, self.room, self.holds, self.tries = play, room, 0, 0
        self.ends = [play.do(f'room {room} {end}', 'step 5', 'room')['camera'][0] for end in (0, 1)]

    def look(self, x):
        left, right = self.ends
        share = (x - left) / (right - left) if right > left else 0.5
        return self.play.do(f'room {self.room} {min(max(share, 0), 1)}', 'step 2', 'room')['camera']

    def reach(self, thing):
        """None when it is gone with what was touched before."""
        self.look(thing['at'][0])
        answer = self.play.game.ask(f'reach {thing["path"]}')
        return answer['result'] if answer['ok'] else None

    def faults(self, x, y, seconds):
        middle = self.look(x)
        way = [0.3 if here < there else -0.3 for here, there in zip((x, y), middle)]
        self.play.do(f'touch 0 down world {x} {y}', 'step 20', f'touch 0 move world {x + way[0]} {y + way[1]}', 'step 1')
        taken = self.play.do('held')
        is_food = taken and self.play.game.ask(f'get {taken[0]["path"]} ZDEPetFood')['ok']
        self.play.do(f'step {seconds * 60}')
        held = self.play.do('held')
        if held and (held[0]['away'] or 0) > FURTHEST:     # it pours into a cup, or is drawn to a chain, until the finger goes on
            held = self.play.do(f'touch 0 move world {x} {y + 10 * way[1]}', 'step 20', 'held')
        self.play.do(f'touch 0 move world {x} {y}', 'step 10', f'touch 0 up world {x} {y}', 'step 60')
        if not taken:                          # it has flown on, or got away from the finger
            return
        self.holds += 1
        thing = name(taken[0])                 # a box may have handed it out
        if is_food or not held and self.is_eaten(thing):   # by an alligator that came by
            return
        if not held or name(held[0]) != thing:
            yield f'{thing} is taken out of the finger'
        elif held[0]['away'] is None or held[0]['away'] > FURTHEST:
            yield f'{thing} hangs {held[0]["away"]} beside the finger'

    def is_eaten(self, thing):
        """It is away for a while, and nowhere to be seen."""
        sprites = self.play.game.ask(f'get {thing}/Look/Sprites')
        return sprites['ok'] and not sprites['result']['active']

    def faults_of(self, thing):
        path = thing['path']
        for number, (grip, seconds) in enumerate(GRIPS.items()):
            if number and not thing['carried']:
                return
            reach = self.reach(thing)
            if not reach:
                return
            is_painted = not thing['carried'] and not reach['seen'] and reach['behind'] == path    # on what it belongs to
            if is_painted or reach['free'] >= LEAST:
                place = thing['at'] if is_painted else [reach['at'], *reach['ends']][number]
                self.tries += thing['carried']
                for fault in self.faults(*place, seconds):
                    yield f'{path}, taken by its {grip}: {fault}'
            elif (reach['behind'] or '').endswith('/Stack'):       # the grip of a whole pile
                continue
            elif thing['carried'] and reach['seen'] > SEEN and reach['movable'] and reach['behind'].startswith(path + '/'):
                yield f'{path}: what lies on it takes every touch'
                return

    def all_faults(self, every):
        for thing in self.play.props(self.room)[::every]:
            yield from self.faults_of(thing)
        yield from too_few(self.room, self.holds, self.tries)
        print(f'{self.room}: {self.holds} times something was held', flush=True)


if __name__ == '__main__':
    tell_faults(lambda play, room, every: Walk(play, room).all_faults(every))
