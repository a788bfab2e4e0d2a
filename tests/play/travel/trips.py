#!/usr/bin/env python3
"""Trips by balloon through the shipped game: trips.py GAME TRIP [--times 20] [--seed 1] [--pictures FOLDER]

  everywhere   a newcomer's first day: from the first start into every room of every place
  world        two dressed dolls and a full bag fly to every place and home again, by finger only
  wheel        to the big wheel, from home and from the village's own balloon
  boarding     who and what the basket and the bag take
  interrupted  back key, pause and kill at every stage of a trip
  kills        killed at random moments of the hand-over, so many times
  notes        a broken or foreign hand-over file, a full disk
  loads        a pause in the frames after an arrival, and a reset abroad
  screens      the map on screens of every shape
  siblings     the ways to another app

All but the first play on the stage "travel", which only adds passengers and luggage.
"""
import json
import os
import random
import resource
import shutil
import signal
import sys
import time
from collections import Counter

sys.path.insert(0, os.path.dirname(os.path.dirname(os.path.abspath(__file__))))
from story import WANTED, Player, demand, tell
from screens import DEVICES, faults

SCENES = {'Castle': '1_Castle', 'Village': '2_Village', 'Wizard': '3_Wizard', 'Fairy': '4_Fairy', 'Home': 'Home',
          'Cave': 'GemCraftingScene', 'Stones': 'RunicRoomScene'}
LUGGAGE = ['Lollipop', *(f'Luggage{number}' for number in range(1, 7))]
REST, CLIMB, FLIGHT, LANDING = 1.94, 700, 300, 500     # the height at rest; then frames, with some to spare
SIBLING = 'com.example.rockets'


class Traveller(Player):
    def __init__(self, root, before=None, options=('--stage', 'travel', '--skip-splash'), **device):
        super().__init__(root, *options, before=before, **device)
        self.covered, self.clear, self.seen = set(), set(), {}
        if '--skip-splash' in options:
            self.do('settle', 'step 10')

    def where(self):
        return self.do('scene')['scene'], self.do('room')['room']

    def inside(self, socket):
        """The names of the things in it."""
        below = (thing['path'].split(f'Gondola/{socket}/')[1] for thing in self.do(f'find Gondola/{socket}/'))
        return sorted(name for name in below if '/' not in name and name not in ('Back', 'Front') and not name.startswith('sound_'))

    def height(self):
        return round(self.do('get Balloon/Body')['position'][1], 2)

    def sees_map(self):
        return self.do('call TravelMap VelmiraMap IsVisible')

    def problems(self):
        return [line['text'] for line in self.do('problems')]

    def slide_to(self, end):
        """Along the upper edge, where nothing is to be picked up."""
        width, height = self.do('room')['screen'][2:]
        at = lambda share: f'{width * share} {height * 0.98}'
        start, stop = (at(0.25), at(0.75)) if end == 'left' else (at(0.75), at(0.25))
        for _ in range(3):
            self.do(f'touch 0 down {start}', 'step 2', f'touch 0 move {stop}', 'step 2', f'touch 0 up {stop}', 'step 10')
        self.do('step 40')

    def carry(self, thing, x, y):
        """Near the edge of a small screen the room scrolls away."""
        self.do(f'carry {thing} to {x} {y}')
        self.slide_to('right')

    def bring_into_view(self, thing):
        """Pulls the room along, again along the upper edge, until the thing is well inside the screen."""
        for _ in range(3):
            room, x = self.do('room'), self.do(f'get {thing}')['position'][0]
            width, height = room['screen'][2:]
            way = (x - room['camera'][0]) / room['size'][0]
            if abs(way) < 0.48:
                return
            start, stop = (width * (0.5 + side * min(abs(way), 0.8) / 2) for side in ((1, -1) if way > 0 else (-1, 1)))
            self.do(f'touch 0 down {start} {height * 0.98}', 'step 2', f'touch 0 move {(start + stop) / 2} {height * 0.98}', 'step 2',
                    f'touch 0 move {stop} {height * 0.98}', 'step 15', f'touch 0 up {stop} {height * 0.98}', 'step 20')

    def look_around(self):
        """Which things to touch come into view as the room is pulled along, and which of them lie under a button or counter."""
        view, room = self.do('room'), self.where()[1]
        boxes = [thing['screen'] for thing in self.do('find Menus/Buttons/InRooms/')
                 if thing['path'].count('/') == 3 and thing['active'] and thing['screen']]
        left, right = (self.do(f'room {room} {end}')['camera'][0] for end in (0, 1))
        place = (view['camera'][0] - left) / (right - left) if right > left else 0
        self.do(f'room {room} {place}')
        cameras = [left + (right - left) * step / 20 for step in range(21)]
        for thing in self.do(f'touchables {room}'):
            if not thing['at']:
                continue
            if self.seen.setdefault(thing['path'], thing['at']) != thing['at']:
                self.clear.add(thing['path'])       # it flies about, and comes out by itself
            for camera in cameras:
                at = [((thing['at'][i] - (camera, view['camera'][1])[i]) / view['size'][i] + 0.5) * view['screen'][i + 2] for i in (0, 1)]
                if any(all(0 <= at[i] - box[i] <= box[i + 2] for i in (0, 1)) for box in boxes):
                    self.covered.add(thing['path'])
                elif all(0 <= at[i] <= view['screen'][i + 2] for i in (0, 1)):
                    self.clear.add(thing['path'])

    def walk(self, way):
        """By one way out after the other, each with the room to which it leads. A dot leads nowhere: it only wants a moment."""
        for thing, room in zip(way.split()[::2], way.split()[1::2]):
            here = self.where()[1]
            self.bring_into_view(thing)
            self.look_around()
            self.do(f'tap {thing}')
            for _ in range(8):
                self.do('step 20')
                if self.where()[1] == room:
                    break
            demand(self.where()[1], here if room == '.' else room, f'where {thing} leads')
            self.look_around()
            demand(self.problems(), [], f'problems on the way to {room}')

    def take_along(self, thing, arrow, room):
        """Held over an arrow for a second, it comes into the next room, and is let go there."""
        self.bring_into_view(arrow)
        self.do(*self.finger(f'take {thing}'), *self.finger(f'bring {arrow}'), 'step 80')
        demand(self.where()[1], room, f'where {thing} is carried')
        x = self.do('room')['camera'][0]
        self.do(*self.finger(f'bring {x} 3'), *self.finger('release'), 'step 120')
        demand(self.do(f'get {thing.split("/")[-1]}')['path'].split('/')[0], room, f'where {thing} lies')

    def go_to_balloon(self):
        """From the title or the living room, as a child does."""
        if self.where()[1] == 'MainMenu':
            self.do('step 160', 'tap MainMenu/Play', 'step 90')
        if self.where()[1] == 'Living':
            self.slide_to('left')
            self.do('tap Living/Fixed/ArrowLeft', 'step 60')
        demand(self.where()[1], 'GPS', 'the room')
        self.do(f'step {LANDING}')

    def board(self, doll, x=77.6):
        self.carry(doll, x, 3)

    def pack(self, thing):
        self.carry(thing, 74.8, 2.6)

    def take_off(self):
        self.do('tap Body/TakeOff', f'step {CLIMB}')
        demand(self.sees_map(), True, 'the map after the climb')

    def fly(self, place):
        self.take_off()
        self.do(f'tap World/{place}', f'step {FLIGHT}', 'settle', 'step 10', 'settle', 'step 10')

    def await_scene(self, name):
        """Until its first frame."""
        while self.do('scene')['scene'] != name:
            self.do('step 1')

    def demand_party(self, what, luggage=LUGGAGE):
        """Each exactly once, and aboard."""
        demand(self.inside('Basket'), ['Ada', 'Bo'], f'the passengers {what}')
        demand(self.inside('Bag'), luggage, f'the luggage {what}')
        named = 'Ada', 'Bo', 'Cy', 'Di', 'Gondola/Bag', *(name for name in luggage if name.startswith('Luggage'))
        counts = {name: sum(thing['path'].endswith('/' + name) or thing['path'] == name for thing in self.do(f'find {name}')) for name in named}
        demand(counts, dict.fromkeys(named, 1), f'how many there are {what}')
        demand(len(self.paths('Bag')), 1, f'bags {what}')
        demand(self.problems(), [], f'problems {what}')


def note_file(root):
    return os.path.join(root, 'shared', 'v4', 'VelmiraMapData.json')


def note(root):
    with open(note_file(root)) as file:
        return json.load(file)


def resets(root):
    with open(os.path.join(root, 'shared', 'v4', 'Save.json')) as file:
        return json.loads(file.read().split('\n')[1])['lastReset']


def packed(root, **options):
    """Ada and Bo in the basket, and the bag full."""
    player = Traveller(root, **options)
    player.go_to_balloon()
    player.board('Ada', 77)
    player.board('Bo', 78.5)
    for thing in LUGGAGE[1:]:
        player.pack(thing)
    player.demand_party('at the start')
    return player


# What is tapped on the way through each place, from its landing field round to it again, and the room where that leads.
WAYS = {
    'Castle': '''ArrowRight Entrance BellPull . WayIn/Sign Hallway ToMap/Sign Map ToHallway/Sign Hallway ArrowRight Ballroom
        ArrowRight CastleKitchen ArrowRight CastleBath ArrowRight KingsRoom ArrowRight TwinsRoom ArrowRight Dungeon ArrowRight GPS''',
    'Village': '''ToTailor . ToTailor/Sign Tailor ArrowRight Salon ArrowRight School ArrowRight Museum ArrowRight GPS ArrowRight Fair
        ArrowRight Rides ArrowRight Cinema ArrowRight Hotel''',
    'Wizard': '''ArrowRight GardenRoom ArrowRight LivingRoom ArrowRight KitchenRoom ArrowRight WorkShopRoom ArrowRight DragonRoom
        DragonGate/Wheel . FlightButton MinigameRoom Fixed/Exit DragonRoom ArrowRight WizardBedRoom ArrowRight TreeRoom
        ArrowRight SecretRoom Mirror/Glass . Mirror/Through DragonRoom''',
    'Fairy': '''ArrowRight Glade ArrowRight AnimalStore ArrowRight RuneRoom ArrowRight TreeHouse ArrowRight ParentsRoom
        ArrowRight TeenRoom ArrowRight KidsRoom ArrowRight GPS ArrowRight Glade Lift/Button TreeHouse''',
}


def everywhere(root):
    player = Traveller(root, options=(), **DEVICES['16-9'])
    player.await_scene('Home')
    player.do('settle', 'step 160', 'tap MainMenu/Play', 'step 90')
    demand(player.where(), ('Home', 'Living'), 'the first room')
    player.walk('''ToBedroom/Sign Bedroom ArrowRight Bathroom ArrowRight Playroom ToAttic/Sign Attic ToPlayroom/Sign Playroom
        ArrowRight Aquarium ArrowRight Bedroom ToLiving/Sign Living''')
    player.take_along('StarShape', 'ArrowRight', 'Kitchen')
    player.walk('''ToCellar/Sign Cellar ToKitchen/Sign Kitchen ArrowRight Terrace ArrowRight Garden ArrowRight GPS ArrowRight Living''')
    player.take_along('Nora', 'ArrowLeft', 'GPS')
    player.board('Nora')
    demand(player.covered - player.clear, set(), 'what lies under a button wherever the room rests')
    for place, way in WAYS.items():
        player.fly(place)
        player.do(f'step {LANDING}')
        demand((player.where(), player.inside('Basket')), ((SCENES[place], 'GPS'), ['Nora']), 'the arrival')
        player.walk(way)
        demand(player.covered - player.clear, set(), 'what lies under a button wherever the room rests')
        player.quit()
        player = Traveller(root, options=['--skip-splash'], **DEVICES['16-9'])
        player.go_to_balloon()
        demand(player.inside('Basket'), ['Nora'], f'who is at home after a restart in {place}')
    for place, room in ('Cave', 'GemCave'), ('Stones', 'RuneCircle'):
        player.fly(place)
        demand((player.where(), player.problems()), ((SCENES[place], room), []), 'the small place')
        player.do('tap InRooms/BackButton', 'settle', 'step 10', 'settle', f'step {LANDING}')


def world(root):
    player = packed(root)
    clothes = lambda: Counter(thing['path'].split('Basket/')[1] for thing in player.do('find Gondola/Basket/')
                              if thing['active'] and '/sound_' not in thing['path'])
    dressed, first_resets = clothes(), resets(root)
    for place in 'Castle', 'Village', 'Wizard', 'Fairy', 'Home', 'Castle', 'Home':
        player.fly(place)
        demand(player.where(), (SCENES[place], 'GPS'), 'the arrival')
        demand(player.height() > 6, True, 'it comes from above')
        player.do(f'step {LANDING}')
        demand(player.height(), REST, 'the height after the landing')
        player.demand_party(f'in {place}')
        demand(clothes(), dressed, f'what they wear in {place}')
        player.picture(f'travel-{place.lower()}')
        if place == 'Village':                 # the game always begins at home, and the balloon brings them along
            player.quit()
            player = Traveller(root)
            player.go_to_balloon()
            player.demand_party('after the restart')
    demand(player.do('get FuelCounter/Number Label text'), '10', 'fuel: three at first, and one for each flight')

    for place, room, homebody in ('Cave', 'GemCave', 'FirstStar'), ('Stones', 'RuneCircle', 'WhirlRune'):
        player.fly(place)
        demand(player.where(), (SCENES[place], room), 'the small place')
        player.do('step 60')
        x, y, _ = player.do('get Bag')['position']
        near = [thing['path'] for thing in player.do(f'touchables {room}') if thing['at'] and '/Bag/' not in thing['path']
                and abs(thing['at'][0] - x) < 1 and -0.3 < thing['at'][1] - y < 1.5]
        demand(near, [], 'what is there behind the bag')
        player.do(f'carry {homebody} to {x} {y + 0.7}', 'step 60')
        demand(player.do(f'get {homebody}')['position'][1] < y - 1.5, True, 'what does not travel lies clear of the bag')
        demand([player.paths(name)[0].split('/')[0] for name in ('Ada', 'Bo', 'Bag')], [room] * 3, 'who stands in the room')
        demand(player.do('call Cy ZDECharacterController IsInMenu'), True, 'those at home are on the shelf')
        if place == 'Stones':
            player.do('tap CallSpirit', 'step 60')
            demand(player.do('reach Ring/FoxSpirit(Clone)')['free'] > 1.5, True, 'the travellers stand behind the spirit that is called')
        player.do('tap InRooms/BackButton', 'settle', 'step 10', 'settle', f'step {LANDING}')
        demand((*player.where(), player.height()), ('Home', 'GPS', REST), 'the way back')
        player.demand_party(f'after {place}')

    player.fly('Village')
    player.do(f'step {LANDING}')

    # Who gets out stays, and so does what is unpacked.
    player.do('carry Bo to 71 2', 'carry Luggage6 to 73 0.8', 'pause', 'resume', 'step 10')
    player.go_to_balloon()
    demand(player.inside('Basket'), ['Ada'], 'the passengers after a pause')

    player.fly('Home')
    demand(player.inside('Basket'), ['Ada'], 'who comes home')
    # The food that stayed in the village is made up for where it lay at home.
    demand((len(player.inside('Bag')), player.paths('Luggage6')), (6, ['GPS/Saved/Floor/Luggage6']), 'what comes home')
    demand(player.do('call Bo ZDECharacterController IsInMenu'), True, 'Bo waits on the shelf')
    demand((resets(root), player.problems()), (first_resets, []), 'resets and problems')


def wheel(root):
    there = dict.fromkeys(('Ada', 'Bo', 'Bag'), 'Rides')
    # From home, and within the village; also with a pause as soon as the wheel is shown, so many frames later.
    for start, pause in ('Home', None), ('Village', None), ('Home', 1), ('Village', 0):
        way = f'from {start}, with a pause after {pause}'
        folder = os.path.join(root, f'{start}{pause}')
        os.mkdir(folder)
        player = packed(folder)
        if start == 'Village':
            player.fly(start)
            player.do(f'step {LANDING}', 'room Rides 1', 'step 10', 'room GPS 1', 'step 10')
        if pause is None:
            player.fly('Wheel')
        else:
            player.take_off()
            player.do('tap World/Wheel', f'step {FLIGHT - 60}')
            while player.ask('room').get('result', {}).get('room') != 'Rides':
                player.do('step 1')
            player.do(f'step {pause}', 'pause', 'resume', 'settle', 'room Rides')
        player.do('step 60')
        demand((*player.where(), player.sees_map(), note(folder)['pressed']), ('2_Village', 'Rides', False, False), f'the goal {way}')
        demand(player.do('call Cy ZDECharacterController IsInMenu'), True, f'those at home are on the shelf {way}')
        player.picture(f'travel-wheel-{start}')
        if pause is None:
            demand([bool(player.do(f'get {thing}')['screen']) for thing in ('BigWheel/Rim', 'Bag')], [True, True], f'wheel and bag are in view {way}')
        for moment in 'on arrival', 'after a pause':
            demand({name: player.do(f'get {name}')['path'].split('/')[0] for name in there}, there, f'who is at the wheel {way}, {moment}')
            ada, bo = (player.do(f'get {name}')['position'][0] for name in ('Ada', 'Bo'))
            demand(abs(ada - bo) > 1, True, f'both are seen {way}, {moment}: {ada}, {bo}')
            demand((player.inside('Basket'), player.problems()), ([], []), f'in the balloon {way}, and problems, {moment}')
            player.do('pause', 'resume', 'step 60')
        player.do('room GPS 1', f'step {LANDING}')
        demand((player.inside('Basket'), player.inside('Bag')), ([], LUGGAGE), f'the balloon has its bag again {way}')
        player.fly('Home')
        player.do(f'step {LANDING}')
        demand((player.inside('Basket'), player.inside('Bag')), ([], LUGGAGE), f'at home again {way}')
        demand(player.do('call Bo ZDECharacterController IsInMenu'), True, f'who stayed at the wheel is on the shelf {way}')
        player.quit()


def boarding(root):
    player = packed(root)
    player.carry('Cy/Look/Sprites/Head', 77.6, 2)
    demand(player.inside('Basket'), ['Ada', 'Bo', 'Cy'], 'held by his head, with his feet below the basket')
    player.carry('Cy', 71, 3)
    player.carry('Cy', 77.6, 5)  # dropped in from above
    player.picture('travel-boarded')
    player.board('Di')
    demand(player.inside('Basket'), ['Ada', 'Bo', 'Cy'], 'the basket takes three')
    demand(player.do('call Di ZDECharacterController charState'), 0, 'the fourth stands again')
    demand(player.do('reach Body/TakeOff')['free'] > 0.5, True, 'a finger still finds the take-off button')
    places = sorted(player.do(f'get {doll}')['position'][0] for doll in ('Ada', 'Bo', 'Cy'))
    demand(min(b - a for a, b in zip(places, places[1:])) > 1.3, True, f'they sit side by side at {places}')
    player.carry('Di', 74.3, 2.4)  # beside Ada, whose hand would catch a child
    player.carry('Di', 82.4, 1.5)
    player.pack('Homebody')
    demand(player.inside('Bag'), LUGGAGE, 'the bag takes no doll, and nothing that cannot travel')
    player.do('carry Luggage7 to Ada/Look/Sprites/Mouth')  # in her hand, below the rim, nobody would see it
    demand(player.inside('Bag'), [*LUGGAGE[1:], 'Luggage7'], 'a passenger puts away what she is given, and the oldest thing is thrown out')

    # With swapped sandbags, and the balloon slid out of view.
    player.do('carry Sack1 to 72 1', 'carry Sack2 to 75.93 1.9', 'tap Body/TakeOff')
    player.slide_to('left')
    player.do(f'step {CLIMB}')
    demand(player.do('room')['camera'][0] < 63, True, 'the camera is far from the balloon')
    demand(sorted(entry['id'] for entry in note(root)['characters']), [1091, 1092, 1093], 'the passengers of the note')
    demand([player.paths(f'Sack{n}')[0].split('/')[-2] for n in range(1, 5)], ['Hook1', 'Hook2', 'Hook3', 'Hook4'], 'the hooks')
    player.picture('travel-map')
    player.do('tap World/Home', f'step {LANDING}')
    demand((player.sees_map(), player.height(), note(root)['pressed']), (False, REST, False), 'a tap on the own island')

    # Dolls that sit in a basket already make room for those who arrive.
    player.slide_to('right')
    player.carry('Cy', 70.5, 3)
    player.carry('Bo', 72.8, 2.5)
    player.fly('Castle')
    player.do(f'step {LANDING}', 'carry Ada to 71 3', 'pause', 'resume', 'step 10')
    player.go_to_balloon()
    player.board('Ada')
    player.quit()
    player = Traveller(root)
    player.go_to_balloon()
    for doll in 'Bo', 'Cy', 'Di':
        player.board(doll)
    player.fly('Castle')
    demand((player.inside('Basket'), player.problems()), (['Ada', 'Bo', 'Cy', 'Di'], []), 'four in the basket')

    # A child stays behind when the arms that hold it board.
    player.do(f'step {LANDING}', 'carry Di to 73 2', 'carry Cy to 71 3', 'carry Di to Cy/Look/Sprites/LeftHand')
    demand('/Cy/' in player.paths('Di')[0], True, 'a child in his arms')
    player.do('carry Cy/Look/Sprites/Head to 77 4.2', 'step 100')
    demand((player.inside('Basket'), player.do('reach Body/TakeOff')['free'] > 0.9), (['Ada', 'Bo', 'Cy'], True), 'it hops aside')
    player.picture('travel-child')


def interrupted(root):
    """Ada boards with her lollipop; Bo and the rest of the luggage are aboard and saved."""
    start = os.path.join(root, 'start')
    os.mkdir(start)
    player = Traveller(start)
    player.go_to_balloon()
    player.board('Bo')
    for thing in LUGGAGE[1:]:
        player.pack(thing)
    player.quit()

    press = lambda thing: [f'tap {thing}']
    up, away = [*press('Body/TakeOff'), f'step {CLIMB}'], press('World/Castle')
    moments = {'puff': ['step 10'], 'into the bag': ['step 40'], 'sandbags': ['step 90', *press('Body/TakeOff'), 'step 40'],
               'climb': ['step 90', *press('Body/TakeOff'), 'step 400'], 'map': up, 'flight': [*up, *away, 'step 100'],
               **{f'hand-over {frame}': [*up, *away, f'step {FLIGHT - 2 + frame}'] for frame in range(4)},
               **{f'arrival {frame}': [*up, *away, f'step {FLIGHT}', *['step 1'] * frame] for frame in range(6)},
               'landing': [*up, *away, f'step {FLIGHT}', 'settle', 'step 10', 'settle', 'step 100']}
    for number, (moment, lines) in enumerate(moments.items()):
        for trouble in 'back', 'pause', 'kill':
            what, folder = f'after {trouble} at "{moment}"', shutil.copytree(start, os.path.join(root, f'{number}{trouble}'))
            player = Traveller(folder)
            player.go_to_balloon()
            player.do(*player.finger('carry Ada to 76.5 3')[:-1])
            for line in lines:
                player.do(line)
                if moment.startswith('arrival') and line == f'step {FLIGHT}':
                    player.await_scene('1_Castle')
            if trouble == 'kill':
                player.kill()
                player = Traveller(folder)
            else:
                player.do(*(['back', 'step 2'] if trouble == 'back' else ['pause', 'step 2', 'resume']), 'step 10', 'settle', 'step 10', 'settle')
            if trouble == 'back' and moment in ('map', 'flight'):
                player.do(f'step {FLIGHT}')
                demand(player.where(), ('Home', 'GPS'), f'the trip is called off {what}')
            player.do('room GPS 1', f'step {LANDING}')
            covers = [thing['path'] for name in ('TravelMap/Transition', 'LoadCover') for thing in player.do(f'find {name}') if thing['active']]
            demand((covers, player.sees_map(), player.height()), ([], False, REST), f'covers, map and height {what}')

            if 'Ada' not in player.inside('Basket'):       # only a kill may undo her boarding
                demand(trouble, 'kill', f'Ada is out of the basket {what}, which takes a')
                player.board('Ada')
            elif 'Lollipop' not in player.inside('Bag'):   # seated by the note, with it still in her hand
                demand(trouble, 'kill', f'the lollipop is out of the bag {what}, which takes a')
                player.do('carry Ada to 71 3')
                player.board('Ada')
            demand(player.do('get Bag/Lollipop')['screen'][3] > 10, True, f'the lollipop has its size {what}')
            player.fly('Fairy')
            demand(player.where(), ('4_Fairy', 'GPS'), f'the next trip {what}')
            player.demand_party(what)
            player.kill()


def kills(root):
    chance, player = random.Random(WANTED.seed), packed(root)
    player.do('pause')
    player.kill()
    first_resets, lasts, scenes = resets(root), None, Counter()
    for number in range((WANTED.times or 20) + 1):
        player = Traveller(root)
        player.do('room GPS 1', f'step {LANDING}')
        player.demand_party(f'after kill {number}')
        first, second = chance.sample(['Castle', 'Village', 'Wizard', 'Fairy'], 2)
        if number % 2:
            player.fly(first)
            player.do(f'step {LANDING}')
        player.take_off()
        player.do(f'tap World/{second}', f'step {FLIGHT - 10}', 'log')
        rest, began = ['step 12', 'settle', 'step 10', 'settle', 'step 5', 'pause'], time.monotonic()
        if lasts is None:
            player.do(*rest)
            lasts = time.monotonic() - began
        else:
            print(*rest, sep='\n', file=player.process.stdin, flush=True)
            time.sleep(chance.uniform(0, lasts))
        player.kill()
        scenes['before the arrival' if note(root)['pressed'] else 'outside the hand-over'] += 1
    demand(resets(root), first_resets, 'resets')
    print(dict(scenes))


def notes(root):
    player = packed(root)
    cy = lambda **offset: {'id': 1093, 'offset': offset}
    cases = [(text, 1, []) for text in ('', '{"characters":[{"id":10', '\0\xff\xfe', '[1,2]', '{"pressed":"yes","characters":7}')]
    cases += [(json.dumps({'characters': [{'id': 5}, {'id': 0}, {'id': 1000}], 'more': 1}), 0, []),
              (json.dumps({'pressed': True, 'targetScene': 'SomeOtherApp'}), 0, []),
              (json.dumps({'characters': [cy(x=900, y=-1e30, z=5)]}), 0, ['Cy'])]
    for text, lines, more in cases:
        player.quit()
        with open(note_file(root), 'w', encoding='latin-1') as file:
            file.write(text)
        player = Traveller(root)
        player.do('room GPS 1', f'step {LANDING}')
        demand(len(player.problems()), lines, f'lines about {text!r}')
        demand((player.where(), player.height()), (('Home', 'GPS'), REST), f'the balloon after {text!r}')
        demand(player.inside('Basket'), ['Ada', 'Bo', *more], f'the passengers after {text!r}')
    demand(bool(player.do('get Cy')['screen']), True, 'Cy is in view')

    # Another app sends its balloon to our castle.
    player.do('carry Cy to 71 3', 'pause')
    with open(note_file(root), 'w') as file:
        json.dump({'characters': [{'id': 1091}, {'id': 1092, 'offset': {'x': 1}}], 'pressed': True, 'targetScene': '1_Castle'}, file)
    player.do('resume', 'step 5', 'settle', 'step 10', 'settle', 'step 10')
    demand(player.where(), ('1_Castle', 'GPS'), 'the place that the other app asked for')
    player.demand_party('sent by another app')
    player.quit()

    # No file may grow beyond a few thousand bytes, not even the log: the trip cannot be saved.
    def fill_disk():
        signal.signal(signal.SIGXFSZ, signal.SIG_IGN)
        os.dup2(os.open(os.devnull, os.O_WRONLY), 2)
    player = Traveller(root, before=fill_disk)
    player.do('room GPS 1', f'step {LANDING}')
    resource.prlimit(player.process.pid, resource.RLIMIT_FSIZE, (4000, 4000))
    player.fly('Fairy')
    player.do(f'step {LANDING}')
    demand((*player.where(), player.sees_map(), player.height(), note(root)['pressed']), ('Home', 'GPS', False, REST, False), 'on a full disk')
    demand((len(player.problems()), bool(player.do('get Body/TakeOff')['screen'])), (1, True), 'one line, and the balloon in view')
    player.demand_party('on a full disk')

    # What was played cannot be kept, but there is a way home from each place without a balloon, and from the wizard's.
    for place, room, control in (('Wizard', 'GPS', 'Corner/WayHome'), ('Cave', 'GemCave', 'InRooms/BackButton'), ('Stones', 'RuneCircle', 'InRooms/BackButton')):
        player.kill()
        player = Traveller(root, before=fill_disk, options=('--skip-splash', '--scene', SCENES[place]))
        resource.prlimit(player.process.pid, resource.RLIMIT_FSIZE, (4000, 4000))
        player.do(f'room {room} 0', 'step 30')
        player.press(control)
        player.await_scene('Home')


def loads(root):
    player = packed(root)
    for frame, place in enumerate(['Castle', 'Village', 'Wizard', 'Fairy', 'Castle']):
        player.take_off()
        player.do(f'tap World/{place}', f'step {FLIGHT}')
        player.await_scene(SCENES[place])
        player.do(f'step {frame + 1}', 'pause', 'resume', 'step 10', 'room GPS 1', f'step {LANDING}')
        player.demand_party(f'after a pause in frame {frame + 1}')

    player.do('call GameManager ZDGameManager ResetGame', 'settle', 'step 10', 'pause', 'resume', 'step 10')
    demand((player.paths('Bag'), player.problems()), (['GPS/Saved/Balloon/Body/Gondola/Bag'], []), 'the bag after a reset abroad')


def screens(root):
    for name, device in DEVICES.items():
        player = Traveller(root, **device)
        player.do('room GPS 1', f'step {LANDING}')
        player.take_off()
        player.picture(f'travel-map-{name}')
        boxes = {thing: player.do(f'get {thing}')['screen'] for thing in ('TravelMap/Buttons/Back', 'World/Sibling/Island')}
        islands = {place: player.do(f'get World/{place}/Island')['screen'] for place in SCENES}
        wrong = [fault for place, box in islands.items() for fault in faults([*boxes.items(), (place, box)], device['safeArea'], 3)
                 if 'leaves' not in fault or place not in fault]
        cut = [place for place, (x, _, width, _) in islands.items() if x < 0 or x + width > device['screen'][0]]
        demand(wrong + cut, [], f'faults at {name}')
        player.kill()


def siblings(root):
    said = lambda text: any(text in line['text'] for line in player.do('log'))
    player = Traveller(root, packages=[SIBLING])
    player.do('step 160', 'tap MainMenu/Fixed/Sibling', 'step 5')
    demand(said(f'Launched {SIBLING}'), True, 'the button launches the app')
    with open(os.path.join(root, 'shared', 'v4', 'Save.json')) as file:
        demand(SIBLING in file.read(), True, 'the app is asked to the front')
    player.do('room GPS 1', f'step {LANDING}')
    player.fly('Sibling')
    demand((said(f'Launched {SIBLING}'), note(root)['pressed']), (True, True), 'the map launches the app')
    player.do(f'step {LANDING + 60}')
    demand((player.sees_map(), player.height(), bool(player.do('get Body/TakeOff')['screen'])), (False, REST, True), 'the app stays behind')
    player.do('set Device Device packages []')
    player.take_off()
    waiting = player.do('get World/Balloon')['position'][0]
    player.do('tap World/Sibling', f'step {FLIGHT}', 'settle', 'step 10')
    demand((bool(player.do('find YearGate(Clone)/Veil')), said('store page')), (True, False), 'a missing app leads to the gate')
    player.do('back', 'step 10')
    demand(player.do('get World/Balloon')['position'][0], waiting, 'where the balloon waits for the next choice')
    player.quit()


if __name__ == '__main__':
    tell(everywhere, world, wheel, boarding, interrupted, kills, notes, loads, screens, siblings)
