#!/usr/bin/env python3
"""The toys of the street and the tiltyard, played by finger: vehicles.py GAME TOY [--pictures FOLDER]

Each function marked `@play` is one test. They play on the stage "vehicles", which only adds two
dolls to each of the two landing fields.
"""
import argparse
import json
import math
import os
import random
import sys
import tempfile

sys.path.insert(0, os.path.dirname(os.path.dirname(os.path.abspath(__file__))))
from run import Failed, Game

CASTLE = '1_Castle'
LEFT = 48  # of both landing fields
PLAYS = {}


def demand(holds, what, *found):
    if not holds:
        raise Failed(f'{what} {list(found) or ""}')


def near(found, wanted, what, within=0.02):
    demand(abs(found - wanted) <= within, f'{what}: {found}, not {wanted}')


def play(scene='Home', view=0):
    def note(function):
        PLAYS[function.__name__] = function, scene, view
    return note


class Child(Game):
    def __init__(self, root, scene, view):
        self.root, self.scene, self.view = root, scene, view
        size = [1920, 1080] if WANTED.pictures else [960, 540]
        with open(os.path.join(root, 'device.json'), 'w') as file:
            json.dump({'screen': size, 'safeArea': [0, 0, *size]}, file)
        self.start()

    def start(self):
        device = os.path.join(self.root, 'device.json')
        super().__init__(WANTED.game, self.root, ['--stage', 'vehicles', '--skip-splash', '--scene', self.scene, '--device', device])
        self.do('settle', 'step 5', f'room GPS {self.view}', 'step 5')

    def restart(self):
        self.do('pause')
        self.finish()
        self.start()

    def finish(self):
        problems = self.do('problems')
        demand(not problems, 'problems', problems)
        self.quit()

    def do(self, *lines):
        for line in lines:
            for step in self.finger(line) if line.split()[0] in ('tap', 'carry', 'take', 'bring', 'release') else [line]:
                answer = self.ask(step)
                demand(answer['ok'], step, answer.get('error'))
        return answer['result']

    def picture(self, name):
        if WANTED.pictures:
            self.do(f'screenshot {os.path.join(WANTED.pictures, name)}.png')

    def x(self, thing):
        return self.do(f'get {thing}')['position'][0]

    def y(self, thing):
        return self.do(f'get {thing}')['position'][1]

    def path(self, thing):
        return self.do(f'get {thing}')['path']

    def shows(self, thing):
        return self.do(f'get {thing}')['active']

    def hears(self, clip):
        return any(voice['clip'] == clip and voice['volume'] > 0 for voice in self.do('sounds'))

    def spot(self, thing, right=0, up=0):
        x, y, _ = self.do(f'get {thing}')['position']
        return f'{x + right} {y + up}'

    def put(self, thing, place, grip=(0, 0)):
        """Carries it by a point beside its origin, until the origin is at the place. It is let go without a wait."""
        x, y = map(float, place.split())
        self.do(f'take {self.spot(thing, *grip)}', f'bring {x + grip[0]} {y + grip[1]}', 'release')

    def seat(self, doll, seat, up=0):
        self.put(doll, self.spot(seat, 0, up), grip=(0, 1.3))
        self.do('step 10')
        demand(self.path(doll).endswith(f'{seat}/{doll}'), f'{doll} is not in {seat}', self.path(doll))

    def give(self, thing, doll, socket, grip=(0, 0), up=0):
        self.put(thing, self.spot(f'{doll}/Look/Sprites/{socket}', 0, up), grip)
        self.do('step 10')
        demand(f'{doll}/Look/Sprites/{socket}/' in self.path(thing), f'{doll} did not take {thing}', self.path(thing))

    def park_all(self):
        """Looks away until the dolls have gone to the shelf, and comes back."""
        self.do('room Living' if self.scene == 'Home' else 'room Entrance', 'step 80')
        self.do(f'room GPS {self.view}', 'step 10')

    def fly(self, doll, sign, scene, grip=1.3):
        """Carries it into the balloon and flies it to another location."""
        self.do(f'take {self.spot(doll, 0, grip)}', 'room GPS 1', 'step 400')
        self.at = [LEFT + 25, 6]
        self.do(f'bring {LEFT + 29.6} {2.7 + grip}', 'release', 'step 60')
        demand('Basket' in self.path(doll), 'it is not aboard', self.path(doll))
        self.do('tap Body/TakeOff', 'step 700', f'tap World/{sign}', 'step 300', 'settle', 'step 10', 'settle', 'step 500')
        demand(self.do('scene')['scene'] == scene, 'it did not arrive')
        self.scene = scene

    def demand_stopped(self, rider, pressed, up):
        """A finger that only rests on it stops the roll."""
        where = self.spot(pressed, 0, up)
        self.do(f'touch 1 down world {where}', 'step 2')
        stopped = self.x(rider)
        self.do('step 20')
        near(self.x(rider), stopped, f'under a finger on {pressed}')
        self.do(f'touch 1 up world {where}', 'step 10')
        near(self.x(rider), stopped, f'after a press on {pressed}', 0.6)  # it may make way for what it hides
        demand(not self.hears('skate-loop'), 'it is heard at rest')

    def lance_angle(self, lance):
        (x, y), grip = self.place(lance), self.do(f'get {lance}')['position']
        return math.degrees(math.atan2(y - grip[1], x - grip[0]))

    def demand_whole(self, doll, sole, x=LEFT + 12):
        """It can be carried, stands on the ground with its origin `sole` above it, and can be parked."""
        self.put(doll, f'{x} 4', grip=(0, 1.8))
        self.do('step 150')
        demand(self.path(doll).endswith((f'FloorLine/{doll}', f'Floor/{doll}')), f'{doll} did not land', self.path(doll))
        near(self.y(doll), sole, f'the height of {doll}', 0.05)
        demand(self.do(f'get {doll} ZDECharacterController addToMenu'), f'{doll} is kept off the shelf')
        hands = [self.x(f'{doll}/Look/Sprites/{side}Hand') - self.x(doll) for side in ('Right', 'Left')]
        demand(hands[0] < -0.5 and hands[1] > 0.5, f'{doll} is mirrored or shrunk', hands)


@play()
def cart(child):
    def drive_to_sign(sign, frames):
        child.do(f'take {child.spot("Cart", 0, 0.25)}', f'bring {child.spot(sign, 0, -0.3)}', f'step {frames}')

    child.seat('Bo', 'Cart/Seat')
    child.picture('cart')
    for _ in range(2):
        drive_to_sign('GardenSign', 0)
        demand(child.hears('engine-loop'), 'the motor is silent')
        child.do('step 12')
        demand(child.do('room')['room'] == 'GPS', 'it drove through without waiting')
        child.do('step 50', 'release', 'step 60')
        demand(child.do('room')['room'] == 'Garden', 'it did not drive through')
        demand('Garden/Saved/FrontPath/Cart/Seat/' in child.path('Bo'), 'the driver was left behind', child.path('Bo'))
        demand(not child.hears('engine-loop'), 'the motor runs on')

        # The second time, the gate has to find a spawn that a load has replaced.
        child.restart()
        child.do(f'room Garden {(child.x("Cart") - 240) / 36}', 'step 10', f'take {child.spot("Cart", 0, 0.25)}')
        child.picture('garden')
        child.do('room Garden 1', f'bring {child.spot("StreetSign")}', 'step 70')
        demand(child.do('room')['room'] == 'GPS', 'it did not come back')
        child.do('room GPS 0', f'touch 0 move world {LEFT + 9} 0.6', 'step 60', 'touch 0 up 0 0', 'step 30')
    child.demand_whole('Bo', 0.75)


@play()
def arrows(child):
    """The room's own arrows are gates too, although they hang high above the road."""
    child.seat('Bo', 'Cart/Seat')
    for arrow, goal in ('GPS/Fixed/ArrowLeft', 'Garden'), ('Garden/Fixed/ArrowRight', 'GPS'):
        child.do(f'take {child.spot("Cart", 0, 0.25)}', f'bring {child.spot(arrow)}')
        for _ in range(20):
            if child.do('step 10', 'room')['room'] == goal:
                break
        child.do('release', 'step 60')
        demand(child.do('room')['room'] == goal, f'it did not drive through {arrow}', child.spot('Cart'))
        demand(f'{goal}/Saved/' in child.path('Bo'), 'the driver was left behind', child.path('Bo'))
        demand(child.do('get Cart')['screen'], 'the cart arrived out of sight')
    child.demand_whole('Bo', 0.75)


def is_inside(point, outline, slack=0.02):
    (x, y), crossings = point, 0
    for (ax, ay), (bx, by) in zip(outline, outline[1:] + outline[:1]):
        share = max(0, min(1, ((x - ax) * (bx - ax) + (y - ay) * (by - ay)) / ((bx - ax) ** 2 + (by - ay) ** 2)))
        if math.dist(point, (ax + (bx - ax) * share, ay + (by - ay) * share)) <= slack:
            return True
        crossings += (ay > y) != (by > y) and x < ax + (bx - ax) * (y - ay) / (by - ay)
    return crossings % 2 == 1


@play(view=0.3)
def steering(child):
    """Random fingers, on the road and in a comb of a region, all of whose points are in sight of its lower lane."""
    road = child.do('get Road/Zone PolygonCollider paths')[0]
    comb = [[4, 0.1], [18, 0.1], [18, 4], [15, 4], [15, 1], [13, 1], [12, 3], [11, 1], [8, 1], [7, 4], [4, 4]]
    lot = random.Random(1)
    child.seat('Bo', 'Scooter/Seat')
    for outline in road, comb:
        child.do(f'set Road/Zone PolygonCollider paths {json.dumps([outline])}')
        for vehicle in 'Scooter', 'Cart':
            def steer(x, y, frames):
                child.do(f'touch 0 move world {LEFT + x} {y}')
                for _ in range(frames):
                    at = child.do('step 1', f'get {vehicle}')['position']
                    demand(is_inside((at[0] - LEFT, at[1]), outline), f'{vehicle} left its region', at)
                return at[0] - LEFT, at[1]

            child.do(f'take {child.spot(vehicle, 0, 0.02)}')
            for _ in range(12):
                for _ in range(6):
                    x, y = steer(lot.uniform(4.2, 17.5), lot.uniform(0, 7), lot.randint(1, 14))
                steer(min(max(x, 4.3), 17.5), 0.4, 25)
                home = 16 if vehicle == 'Cart' else 6
                x, y = steer(home, 0.5, 40)
                demand(math.dist((x, y), (home, 0.5)) < 0.3, f'{vehicle} is stuck', x, y)

            # Pulled at a slant into a notch, behind which its own region goes on, it slides along the notch's side.
            if outline is comb:
                steer(5, 0.5, 40)
                steer(5, 3.5, 30)
                demand(steer(12, 0.5, 90)[0] > 11.5, f'{vehicle} hangs on the notch')
                steer(home, 0.5, 40)
            steer(home + 1, 0.5, 40)  # it rolls on to the right, away from the cone
            child.do('touch 0 up', 'step 60')


@play(view=0.35)
def scooter(child):
    # Off the road it takes nobody.
    child.put('Scooter', f'{LEFT + 15} 1.8', grip=(0, 0.5))
    child.put('Bo', child.spot('Scooter/Seat'), grip=(0, 1.3))
    demand('Scooter' not in child.path('Bo'), 'it took a rider on the pavement')
    child.do('step 90')
    child.put('Bo', f'{LEFT + 12} 2.4', grip=(0, 1.3))
    child.put('Scooter', f'{LEFT + 15} 3', grip=(0, 0.5))  # it falls to the front edge, just beside the road
    child.do('step 120')

    for _ in range(2):
        child.seat('Bo', 'Scooter/Seat')
        start = child.x('Scooter')
        child.do(f'take {child.spot("Scooter/RiderBlocker", 0, 0.5)}', f'bring {LEFT + 7} 0.9')
        demand(child.hears('toy-motor-loop') and child.x('Scooter') < start - 2, 'a finger on the rider does not steer')
        child.do('step 20', f'bring {LEFT + 11} 0.9', 'step 30', 'release')
        released = child.x('Scooter')
        child.do('step 40')
        demand(0.5 < child.x('Scooter') - released < 1.5, 'the roll after the release', child.x('Scooter') - released)
        child.picture('scooter')

        # Saved while it faces right and rolls, it rests afterwards, and can still face left.
        rested = child.x('Scooter')
        child.do(f'tap {child.spot("Scooter", 1, 1.2)}', 'step 20')
        demand(child.x('Scooter') > rested + 0.8, 'a tap does not roll it')
        child.restart()
        child.park_all()
        rested = child.x('Scooter')
        child.do('step 20')
        near(child.x('Scooter'), rested, 'after the load')
        child.do(f'take {child.spot("Scooter", 1, 1.2)}', f'bring {LEFT + 7} 0.9', f'bring {LEFT + 6} 0.9', 'release', 'step 30')
        demand(child.x('Scooter/Seat') > child.x('Scooter'), 'it drives backwards')

        child.demand_whole('Bo', 0.75)
        child.put('Scooter', f'{LEFT + 15} 0.5', grip=(0, 1.2))
        near(child.x('Scooter'), LEFT + 15, 'the empty scooter is carried', 0.1)

    # With the class's own values it rolls ten frames: 0.100 + 0.101 + ... + 0.109.
    child.seat('Bo', 'Scooter/Seat')
    child.do(*(f'set Scooter ZDEDrivableDraggable {field}' for field in ('normalSpeed 1', 'inertiaForce 1', 'tapSlideSpeed 0.1')))
    child.do(f'take {child.spot("Scooter/RiderBlocker", 0, 0.3)}', f'bring {LEFT + 12} 0.9')
    held = child.x('Scooter')
    child.do('release', 'step 30')
    near(held - child.x('Scooter'), 1.045, 'the roll', 0.005)
    child.do(f'tap {child.spot("Scooter", -1, 1.2)}', 'step 3')
    child.demand_stopped('Scooter', 'Bo', 1.3)


@play(view=0.4)
def skateboard(child):
    right = lambda: child.do('room')['camera'][0] + child.do('room')['size'][0] / 2
    for height in 0.6, 3.4:  # put down in the floor, and dropped onto its front edge
        child.put('Skateboard', f'{LEFT + 17.5} 0.3', grip=(1, 0.3))
        child.seat('Bo', 'Skateboard/Deck', up=0.75)
        for pressed, up in ('Bo', 1.3), ('Skateboard/RiderBlocker', 0.5), ('Skateboard', 0.1):
            child.do(f'take {child.spot("Skateboard", 1.1, 0.3)}', f'bring {LEFT + 12} {height}', f'bring {LEFT + 14} {height}', 'release', 'step 60')
            demand(child.hears('skate-loop'), 'it does not roll')
            child.picture('skateboard')
            child.demand_stopped('Skateboard', pressed, up)

        child.do(f'take {child.spot("Skateboard", 1.1, 0.3)}', f'bring {LEFT + 14} {height}', f'bring {LEFT + 18} {height}', 'release', 'step 150')
        near(child.x('Bo'), right() - 1.8, 'where it stops', 0.1)
        demand(not child.hears('skate-loop'), 'it is heard at rest')

        child.do(f'take {child.spot("Skateboard", -1.1, 0.3)}', f'bring {LEFT + 17} {height}', 'release', 'step 40')
        child.restart()
        child.park_all()
        demand('Skateboard/Deck' in child.path('Bo'), 'the rider fell off')
        child.demand_whole('Bo', 0.75)

    child.give('Rollerblades', 'Bo', 'Shoes')
    child.put('Bo', child.spot('Skateboard/Deck', 0, 0.75), grip=(0, 1.3))
    demand('Deck' not in child.path('Bo'), 'the deck took a doll on skates')


@play(view=0.4)
def skates(child):
    def push(frames):
        child.do(f'take {child.spot("Bo", 0, 1.3)}', f'bring {LEFT + 10} 2.8', f'bring {LEFT + 12} 2.8', 'release', f'step {frames}')

    bare = child.y('Bo')
    child.give('Rollerblades', 'Bo', 'Shoes')
    child.do('step 60')
    near(child.y('Bo'), bare + 0.095, 'on the wheels, which are small at a child')
    for _ in range(4):
        for pair in 'Sneakers', 'Rollerblades':
            child.give(pair, 'Bo', 'Shoes')
    child.do('step 60')
    near(child.y('Bo'), bare + 0.095, 'after many changes of shoes')
    for higher in 0.2, 0:
        child.do(f'set Rollerblades ZDERollerblades supportColliderOffset {0.15 + higher}')
        child.give('Sneakers', 'Bo', 'Shoes')
        child.do(f'carry Rollerblades to {LEFT + 7} 1')  # away from where they are wanted
        child.give('Rollerblades', 'Bo', 'Shoes')
        child.do('step 60')
        near(child.y('Bo'), bare + 0.095 + higher, 'on wheels that reach below their picture')
    for _ in range(10):
        push(20)
        near(child.x('Bo'), LEFT + 12 + 1.5, 'after a third of a second', 0.25)
        demand(child.hears('skate-loop'), 'the wheels are silent')
        child.picture('skates')
        child.restart()
        near(child.y('Bo'), 1.5, 'after a restart')
    push(5)
    child.demand_stopped('Bo', 'Bo', 1.3)
    push(5)
    child.park_all()
    demand(not child.hears('skate-loop'), 'it rolls on the shelf')
    child.demand_whole('Bo', 0.9)

    # Seated, it stays seated through a load.
    child.seat('Bo', 'Cart/Seat')
    child.restart()
    demand('Cart/Seat' in child.path('Bo'), 'the load threw it out of its seat')
    child.demand_whole('Bo', 0.9)

    # In the middle of a roll it is put into the balloon, flies to the castle, and skates there.
    push(5)
    child.fly('Bo', 'Castle', CASTLE)
    child.do(f'take {child.spot("Bo", 0, 1.3)}', f'bring {LEFT + 24.5} 2.8', f'bring {LEFT + 25.8} 2.8', 'release', 'step 10')
    demand(child.hears('skate-loop'), 'it does not roll abroad')
    child.do('step 90')
    near(child.y('Bo'), 1.5, 'abroad')

    # After all that its feet still take other shoes, which let it down again.
    child.do('room GPS 0.5', 'step 5')
    child.demand_whole('Bo', 0.9, LEFT + 25.8)
    child.do('room GPS 0.6', 'step 5')
    child.put('SpareShoes', f'{child.x("Bo") + 3} 0.7')
    child.do('step 60', 'room GPS 0.5', 'step 5')  # the room slides no more on the way, which is short now
    child.give('SpareShoes', 'Bo', 'Shoes')
    child.demand_whole('Bo', 0.75, LEFT + 25.8)


@play(view=0.4)
def drone(child):
    def hold(button, frames):
        child.do(f'take Plate/{button}', f'step {frames - 19}', 'touch 0 up 0 0', 'step 1')

    for _ in range(2):
        child.do('tap Drone/Look/Sprites', 'step 5')
        demand(child.shows('Pad') and child.hears('propeller-loop'), 'no pad')
        start = child.y('Drone')
        hold('Up', 30)
        near(child.y('Drone') - start, 2.4, 'the climb', 0.1)
        child.picture('drone')
        top = child.y('Drone')
        heights = [child.do('step 10', 'get Drone')['position'][1] for _ in range(16)]
        demand(0.3 < max(heights) - min(heights) < 0.45 and abs(heights[-1] - top) < 0.25, 'the hover', heights)
        child.do(f'touch 1 down world {child.spot("Drone", 0, 0.4)}', 'step 2')
        caught = child.y('Drone')
        child.do('step 7')
        near(child.y('Drone'), caught, 'under a finger', 1e-4)
        child.do('touch 1 up', 'step 1')
        hold('Up', 90)
        demand(8.5 < child.y('Drone') < 9.1, 'it leaves the view', child.y('Drone'))
        hold('Down', 40)

        hold('Right', 420)
        near(child.x('Drone'), LEFT + 36 - 0.75, 'at the end of the room')
        near(child.do('room')['camera'][0] + child.do('room')['size'][0] / 2, LEFT + 36, 'the view')
        demand(child.do('get Drone/Look/Sprites SpriteRenderer flipX'), 'it does not look right')
        hold('Left', 270)

        child.do('touch 1 down 300 520', 'step 2', 'touch 1 up 300 520', 'step 150')
        demand(not child.shows('Pad') and not child.hears('propeller-loop'), 'a touch elsewhere does not turn it off')
        demand('GPS/Saved' in child.path('Drone') and child.y('Drone') < 3.5, 'it does not land', child.path('Drone'))

        # A save in flight, with a finger on a button.
        child.do(f'room GPS {child.view}', 'step 5', 'tap Drone/Look/Sprites', 'step 5', 'take Plate/Up', 'step 40')
        child.restart()
        demand(not child.shows('Pad') and child.y('Drone') < 3.5, 'it was saved flying', child.y('Drone'))
        child.do('step 90')

    child.do('tap Drone/Look/Sprites', 'step 5')
    hold('Up', 30)
    child.do('room MainMenu', 'step 2')
    demand(not child.shows('Pad'), 'the pad lies over the title')
    child.do(f'room GPS {child.view}', 'step 2')
    demand(child.shows('Pad'), 'the pad stays away')
    start = child.x('Drone')
    child.do('room Living', 'step 5')
    demand(not child.shows('Pad'), 'the pad lies over the living room')
    child.do(f'room GPS {child.view}', 'step 90')
    near(child.x('Drone'), start, 'its place after a visit to the living room')
    child.do('tap Drone/Look/Sprites', 'step 5')
    child.give('Drone', 'Bo', 'LeftHand', grip=(0, 0.4), up=-0.4)
    demand(not child.shows('Pad'), 'it flies in a hand')

    # What is put in front of it is still there after a save.
    child.put('Drone', f'{LEFT + 18} -0.3', grip=(0, 0.4))
    child.do('step 60', 'touch 1 down 300 520', 'step 2', 'touch 1 up 300 520')
    child.do(f'carry Rollerblades to {LEFT + 18} 0', 'step 60')
    for _ in range(2):
        near(child.x('Rollerblades'), child.x('Drone'), 'the shoes', 0.7)
        shoes = child.do('reach Rollerblades')
        demand(shoes['free'] > 0.9 * shoes['seen'] > 0, 'the drone comes to the front', shoes)
        child.restart()


@play(view=0.5)
def racer(child):
    def put(x, y):
        child.put('Racer', f'{LEFT + x} {y}', grip=(0, 0.4))

    put(12, 5)
    child.do('step 120')
    near(child.x('Racer'), LEFT + 12, 'dropped from high up', 0.1)
    put(12, -0.1)
    child.do('step 30')
    near(child.x('Racer'), LEFT + 13, 'half a second after it was put at the front edge of the road', 0.1)
    for _ in range(2):
        put(23, 1.2)
        child.do('step 30')
        near(child.x('Racer'), LEFT + 24, 'after half a second', 0.1)
        demand(child.hears('toy-motor-loop'), 'the motor is silent')
        child.do('step 60')
        near(child.x('Racer'), LEFT + 26 - 0.65, 'where the floor bends round the balloon', 0.2)
        demand(not child.hears('toy-motor-loop'), 'it is heard at rest')
    put(23, 1.2)
    child.do('step 7')
    child.restart()
    demand(not child.do('get Racer ZDEObjectAnimation isPlaying') and child.shows('Sprites/First'), 'its wheels turn after the load')
    put(26 - 0.65, 1.2)
    child.do('step 20')
    demand(child.hears('toy-motor-loop'), 'it is dead at the end of its way')
    put(18.6, 2.3)
    child.do('step 90')
    near(child.x('Racer'), LEFT + 18.6, 'on a shelf', 0.1)


@play()
def sand(child):
    shapes = lambda: [shape for shape in child.do('find SHAPE') if shape['path'].endswith('SAND SHAPE')]
    level = lambda: child.do('get Bucket ZDEFillAndSpawn state')

    def fill():
        for wanted in range(level() + 1, 3):
            child.do(f'tap {child.spot("Bucket", 0, 0.5)}', 'step 5')
            demand(level() == wanted, 'the level', level())

    home = child.x('Bucket'), child.y('Bucket')
    for _ in range(2):
        fill()
        child.do(*[f'tap {home[0]} {home[1] + 0.5}'] * 3, 'step 110')
        demand(len(shapes()) == 1 and level() == 0, 'three quick taps on the full bucket', shapes(), level())
        near(shapes()[0]['position'][0], home[0] + 1.2, 'the castle beside it', 0.1)
        near(shapes()[0]['position'][1], home[1], 'the castle on the sand')
        near(child.x('Bucket'), home[0], 'the bucket', 0.1)
        child.picture('sand')
        child.do(f'tap {home[0] + 1.2} {home[1] + 0.5}', 'step 60')
        demand(not shapes(), 'the castle does not crumble')

    for _ in range(3):
        fill()
        child.do(f'tap {home[0]} {home[1] + 0.5}', 'step 110')
    demand(len(shapes()) == 1, 'castles stand in each other', shapes())

    for frames, left in (10, 2), (40, 0):  # before and after the shape is out
        fill()
        child.do(f'tap {child.spot("Bucket", 0, 0.5)}', f'step {frames}')
        child.restart()
        child.do('step 60')
        demand(level() == left and child.shows('Upright') and not shapes(), 'after the load', level(), shapes())
        near(child.y('Bucket'), home[1], 'the bucket')
    fill()


@play(CASTLE, view=0.33)
def joust(child):
    angle = child.lance_angle
    homes = child.x('LeftHorse'), child.x('RightHorse')

    def demand_homes():
        near(child.x('LeftHorse'), homes[0], 'the left horse', 1e-4)
        near(child.x('RightHorse'), homes[1], 'the right horse', 1e-4)

    child.give('RubyLance', 'Di', 'RightHand', grip=(0, 0.3))
    near(angle('RubyLance'), 90, 'the lance on foot', 3)
    child.seat('Di', 'LeftHorse/Saddle')
    near(angle('RubyLance'), 26, 'the lance on horseback', 3)
    child.give('TealLance', 'Di', 'LeftHand', grip=(0, 0.3))
    near(angle('TealLance'), 26, 'the other lance on the same horse', 3)
    child.do('call TealLance ZDDraggableObject ResetToInitialPosition true', 'step 40')
    child.do('tap Gong', 'step 20')
    demand_homes()
    child.seat('Cy', 'RightHorse/Saddle')
    child.give('TealLance', 'Cy', 'RightHand', grip=(0, 0.3))
    near(angle('TealLance'), 154, 'the lance given to a rider', 3)
    child.picture('joust')

    winners = set()
    for seed in range(1, 20):
        if len(winners) == 2:
            break
        child.do(f'seed {seed}', 'tap Gong', 'step 30')
        near(child.x('RightHorse') - child.x('LeftHorse'), 3.7, 'at the clash', 0.1)
        child.do('step 12')
        child.picture('clash')
        shown = [side for side in ('Left', 'Right') if child.shows(f'{side}Winner')]
        demand(len(shown) == 1, 'the winner', shown)
        winners.add(shown[0])
        child.do('tap Gong', f'take {child.spot("Di", 0, 1.3)}', 'release')
        demand('Saddle' in child.path('Di'), 'a finger took a rider out of the duel')
        child.do('step 150')
        demand_homes()
    demand(len(winners) == 2, 'one side always wins')

    # The king's dog jousts too, taken by its head: it is dressed.
    child.put('Cy', f'{LEFT + 14} 1', grip=(0, 1.3))
    child.do('room Hallway 1', 'step 5', f'take {child.spot("Duke", 0, 1.2)}', f'room GPS {child.view}', 'step 10')
    child.at = [LEFT + 10, 5]
    child.do(f'bring {child.spot("RightHorse/Saddle", 0, 1.5)}', 'release', 'step 10')
    demand('Saddle' in child.path('Duke'), 'the dog is not in the saddle', child.path('Duke'))
    child.do('tap Gong', 'step 30')
    near(child.x('RightHorse') - child.x('LeftHorse'), 3.7, 'at the clash with the dog', 0.1)
    child.do('step 200')
    demand_homes()
    child.put('Duke', f'{LEFT + 16} 1', grip=(0, 1.2))
    child.seat('Cy', 'RightHorse/Saddle')

    # Looking away in the middle of a duel parks the riders once it is over.
    child.do('tap Gong', 'step 20', 'room Entrance', 'step 300')
    demand('Saddle' not in child.path('Di'), 'a rider out of view is not parked')
    child.do(f'room GPS {child.view}', 'step 10')

    # Beside the gong only one horse is in view. Who sits on the other one rides it all the same, and can get off.
    child.do('room GPS 0.6', 'step 100')
    demand('Saddle' not in child.path('Di'), 'a rider out of view is not parked')
    child.do('room GPS 0.5', 'step 5', 'tap Gong', f'room GPS {child.view}', 'step 5')
    demand('Saddle' in child.path('Di'), 'the left horse runs without its rider')
    child.do('step 220')
    demand_homes()

    for frames in range(5, 205, 20):
        child.do('tap Gong', f'step {frames}')
        demand(child.x('LeftHorse') != homes[0], 'no duel')
        child.restart()
        demand_homes()
        near(angle('RubyLance'), 26, 'the lance after a load', 3)
    child.demand_whole('Di', 1.01, LEFT + 4.5)
    near(angle('RubyLance'), 90, 'the lance after the ride', 3)
    child.demand_whole('Cy', 1.33, LEFT + 17.5)
    child.give('RubyShield', 'Cy', 'LeftHand', grip=(0, 0.5), up=-0.6)


@play(CASTLE, view=0.33)
def knight(child):
    """A rider is lifted off the horse with lance and shield and flown home. Both go in the bag, and fit her hands again."""
    child.give('RubyLance', 'Di', 'RightHand', grip=(0, 0.3))
    child.give('RubyShield', 'Di', 'LeftHand', grip=(0, 0.5), up=-0.6)
    child.seat('Di', 'LeftHorse/Saddle')
    child.fly('Di', 'Home', 'Home', grip=2.2)  # by the head: the lance lies across the chest
    child.do(f'take {child.spot("Di", 0, 2.2)}', f'bring {LEFT + 23.3} 4', 'release', 'step 90')
    child.view = 0.6
    child.restart()
    child.demand_whole('Di', 1.01, LEFT + 23.3)
    child.do('room GPS 0.8', 'step 5')
    for gear, hand, grip in ('RubyLance', 'RightHand', 0), ('RubyShield', 'LeftHand', 0.3):
        demand('Bag/' in child.path(gear), f'{gear} stayed behind', child.path(gear))
        child.give(gear, 'Di', hand, grip=(0, grip), up=-grip)
    near(child.lance_angle('RubyLance'), 90, 'the lance abroad', 3)
    child.picture('knight')


@play(CASTLE)
def catapult(child):
    lever = child.spot('Catapult', 0.7, 0.6)
    for seed, cabbage in enumerate(['Cabbage', 'LeftCabbage']):
        if seed:
            child.put(cabbage, child.spot('Axle/Bowl'), grip=(0, 0.4))
        demand('Axle/Bowl/' in child.path(cabbage), 'it is not loaded')
        child.do(f'seed {seed}', f'tap {lever}', 'step 8', f'tap {lever}')
        child.picture('catapult')
        demand(child.do('get Catapult ZDECatapult isPlaying') and child.y(cabbage) > 2.5, 'no throw', child.y(cabbage))
        child.do('step 300')
        demand(LEFT + 5 < child.x(cabbage) < LEFT + 27 and 'GPS/Saved' in child.path(cabbage), 'where it lands', child.x(cabbage))
        demand(child.shows('Arm0') and not child.do('get Catapult ZDECatapult isPlaying'), 'it is not at rest')

    for frames in 4, 14:  # before and after the throw
        if 'Bowl' not in child.path('RightCabbage'):
            child.put('RightCabbage', child.spot('Axle/Bowl'), grip=(0, 0.4))
        child.do(f'tap {lever}', f'step {frames}')
        child.restart()
        demand(child.shows('Arm0') and ('Bowl' in child.path('RightCabbage')) == (frames == 4), 'after the load', child.path('RightCabbage'))
    child.do('step 300')
    demand(child.y('RightCabbage') < 3, 'it hangs in the air')


@play(CASTLE, view=0.6)
def chariot(child):
    first = lambda: child.do('get Chariot/Look/Sprites/First SpriteRenderer enabled')
    for _ in range(2):
        child.put('Chariot', f'{LEFT + 17} 1.2', grip=(0, 0.7))
        child.do('step 8')
        demand(child.hears('hooves-loop') and not first(), 'it does not trot')
        child.do('step 22')
        near(child.x('Chariot'), LEFT + 20, 'after half a second', 0.25)
        child.do('step 70')
        near(child.x('Chariot'), LEFT + 25.88 - 1, 'where the lawn bends round the balloon', 0.12)
        demand(not child.hears('hooves-loop'), 'it is heard at rest')
    child.put('RightCabbage', child.spot('Chariot/Load'), grip=(0, 0.4))
    for pressed, up in ('Chariot', 0.7), ('Chariot/Load/RightCabbage', 0.4):
        child.put('Chariot', f'{LEFT + 17} 1.2', grip=(0, 0.7))
        child.do('step 20')
        child.do(f'touch 0 down world {child.spot(pressed, 0, up)}', 'step 1')
        caught = child.x('Chariot')
        child.do('step 30', 'touch 0 up', 'step 1')
        near(child.x('Chariot'), caught, f'under a finger on {pressed}')
    child.put('Chariot', f'{LEFT + 17} -0.1', grip=(0, 0.7))
    child.do('step 30')
    near(child.x('Chariot'), LEFT + 20, 'half a second after it was put at the front edge of the lawn', 0.4)
    child.restart()
    rested = child.x('Chariot')
    child.do('step 20')
    demand(first() and child.x('Chariot') == rested, 'it trots after the load')

    child.put('GPS/Saved/Corner/Trumpet', f'{LEFT + 20} 0.5', grip=(0, 0.3))  # in front of it, and it would make way
    child.put('Chariot', child.spot('Obstacle', -1.1, -0.5), grip=(-0.8, 0.7))
    child.do('step 20')
    near(child.x('Chariot'), LEFT + 15.3, 'with its nose against an obstacle')


@play(CASTLE)
def mistakes(child):
    """A designer's slips are told in the log, and stop nothing."""
    log = json.dumps(child.do('log'))
    for text in ("<color=#880000>Add at least one <b>Node</b> to the 'Empty' <b>Path</b>.</color>", 'Sorting Point</b> of Lost',
                 'Requested <b>Drivable Path</b>: Nowhere not existing.',
                 'Missing char click blocker'):
        demand(text in log, 'the log lacks', text)
    demand(not child.do('find SecondRoute'), 'a second manager stays')


@play(view=0.4)
def moved(child):
    """Riders that are taken off the shelf in another location leave vehicles that can be used again."""
    child.seat('Bo', 'Scooter/Seat')
    child.seat('Ada', 'Skateboard/Deck', up=1.24)
    child.do('pause', 'resume', 'settle', f'scene {CASTLE}', 'settle', 'step 90', 'room GPS 0.55', 'step 5')
    for doll, group, x in ('Bo', 'Groups/Boys', 21), ('Ada', 'Groups/Women', 23):
        child.do('tap DollsButton', 'step 60', f'tap {group}', 'step 60')
        child.do(f'carry {doll}/Look/Sprites/Head to {LEFT + x} 5')
        demand('GPS/Saved' in child.path(doll), f'{doll} stayed on the shelf', child.path(doll))
        child.do('tap DollsButton', 'step 60')
    child.do('pause', 'resume', 'settle', 'scene Home', 'settle', 'step 30', f'room GPS {child.view}', 'step 30')
    for vehicle, x in ('Scooter', 12), ('Skateboard', 16):
        demand(not child.shows(f'{vehicle}/RiderBlocker'), f'{vehicle} waits for its rider')
        child.put(vehicle, f'{LEFT + x} 0.2', grip=(0.9, 0.3))
        child.do('step 30')
        near(child.x(vehicle), LEFT + x, f'the empty {vehicle}', 0.1)


if __name__ == '__main__':
    options = argparse.ArgumentParser(description=__doc__)
    options.add_argument('game')
    options.add_argument('toy', choices=PLAYS)
    options.add_argument('--pictures')
    WANTED = options.parse_args()
    function, scene, view = PLAYS[WANTED.toy]
    with tempfile.TemporaryDirectory() as root:
        child = Child(root, scene, view)
        try:
            function(child)
            child.finish()
        finally:
            child.process.kill()
