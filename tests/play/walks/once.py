#!/usr/bin/env python3
"""What is let go where it works, works once, and pushes nothing out of a hand: once.py GAME SCENE [--every N] [ROOM...]

In every room a finger brings all that acts while it is held somewhere to what it acts on: a guest's mouth, hair or clothes, a
glass, a bowl or a plate in her hand, a window, a fire, a log, a drum. It lifts as it arrives. Then a bite or a sip is gone, something is
poured, the brush has brushed, and soon nothing hangs in the air. But what is only lifted and put back has done nothing to what is beside it. The next time it stays there until all is eaten up, full or clean. What is
long and senses its goal, such as a bottle, is then held by an end, in turn, and only its neck is there. Both of her hands are full, and each
time she keeps what she holds. With `--every` only each Nth thing is tried, but all that look by themselves for what they act on. The code
tells which these are: each needs its line in `TOOLS`.
"""
import json
import math
import pathlib
import re

from rooms import HERE, name, tell_faults, tips, too_few


def carried(called, picture, *parts, **more):
    """It can be carried, and has these parts."""
    return {'blueprint': 'Carried', 'name': called, 'picture': picture, **more, 'set': {'Look/Sprites:children': [*parts]}}


GUESTS = [{'blueprint': 'DollWoman', 'name': 'Guest', 'number': 950, 'set': {'ZDECharacterController.addToMenu': False}},
          {'blueprint': 'Glass', 'name': 'GuestGlass'}, {'blueprint': 'Bowl', 'name': 'GuestBowl'}, {'blueprint': 'PetFoodBowl', 'name': 'GuestPetBowl'},
          *({'blueprint': 'Lollipop', 'name': f'GuestLollipop{number}'} for number in range(2)),
          carried('GuestPane', 'cleaning-grime', {'blueprint': 'GrimyPane', 'name': 'Pane'}),
          {'blueprint': 'KitchenMug', 'name': 'GuestMug'}, {'blueprint': 'FlowerPot', 'name': 'GuestPot'},
          carried('GuestHearth', 'firewood-loose', {'blueprint': 'Fire', 'name': 'Fire'}),
          carried('GuestPaint', 'paint-pot', {'blueprint': 'PaintPot', 'name': 'Pot', 'colour': '#38b6ff'}),
          carried('GuestLog', 'museum-log', {'name': 'Log', 'layer': 'L_INTERACTIVE', 'components': [{'type': 'BoxCollider', 'trigger': True, 'size': [1.8, 1.5], 'offset': [0, 0.65]}],
                                           'children': [{'blueprint': 'Carried', 'name': 'GuestWood', 'active': False, 'picture': 'museum-firewood', 'components': [{'type': 'ZDEChoppingWood'}]}]}),
          carried('GuestBed', 'plant-sown', {'blueprint': 'BushPlant', 'name': 'Bush'}), carried('GuestLeaves', 'leaf-pile-1', {'blueprint': 'LeafPile', 'name': 'LeafPile'}),
          carried('GuestBook', 'museum-book', {'blueprint': 'Swaying', 'name': 'BookMuseumStanding', 'picture': 'museum-book'}),
          carried('GuestMud', 'museum-mud', {'blueprint': 'FoodSocket', 'name': 'Mud', 'kind': 'Museum\\Mud', 'width': 1, 'children': [{'blueprint': 'MuseumBone', 'name': 'GuestBone', 'id': '#Guest-bone'}]}),
          carried('GuestDrum', 'school-drum', components=[{'type': 'ZDEDrum', 'loopSound': 'school-drum-tune'}]),
          {'blueprint': 'Plate', 'name': 'GuestPlate', 'serves': [{'blueprint': 'Food', 'name': 'GuestCake', 'kind': 'cupcake'}]}]
MOUTH, HAIR, CLOTHES = (f'Guest/Look/Sprites/{part}' for part in ('Mouth', 'Hat', 'Outfit'))
PLATE, BOWL, PET_BOWL, GLASS = 'GuestPlate/Top/Food', 'GuestBowl/Rim', 'GuestPetBowl/Rim', 'GuestGlass/Rim'
PANE = 'GuestPane/Look/Sprites/Pane'
FIRE, PAINT, LOG = 'GuestHearth/Look/Sprites/Fire', 'GuestPaint/Look/Sprites/Pot/Paint', 'GuestLog/Look/Sprites/Log'
BUSH, LEAVES, BOOK = 'GuestBed/Look/Sprites/Bush', 'GuestLeaves/Look/Sprites/LeafPile', 'GuestBook/Look/Sprites/BookMuseumStanding'
BEAT, BITE = 'pick', 'bite-1'                  # of the guest's drum, and of whoever eats soup
# What acts, on what, and which of its numbers changes then, or which of its sounds is heard, or what the game answers anew.
TOOLS = (
    ('ZDEFoodItem', MOUTH, 'currentState'), ('ZDECup', MOUTH, 'scale'), ('ZDEBottle', MOUTH, 'scale'), ('ZDEBowl', MOUTH, 'scale'),
    ('ZDEBowlFromCave', MOUTH, 'drinkingSound'), ('ZDEToothbrush', MOUTH, 'brushSound'), ('ZDESpray', MOUTH, 'spraySound'),
    ('ZDEColor', MOUTH, 'sound'), ('ZDEHairColor', HAIR, 'effectSound'), ('ZDEShampoo', HAIR, 'bubbleSound'),
    ('ZDEOnOverHeadFlippingObjects', HAIR, 'sound'), ('ZDEOnDragRotate', HAIR, 'sound'), ('ZDEHotelPerfume', CLOTHES, 'perfumeSound'),
    ('ZDEWindowCleaner', PANE, 'spraySound'), ('ZDESaltAndPepper', PLATE, 'saltingorpepperingSound'), ('ZDEKetchup', PLATE, 'sound'),
    ('ZDESilverware', PLATE, 'get GuestCake ZDEFoodItem currentState'), ('ZDEBottle', GLASS, 'get GuestGlass ZDECup scale'),
    ('ZDECereal', BOWL, 'call GuestBowl ZDEBowl Count'), ('ZDEPetFood', PET_BOWL, 'call GuestPetBowl ZDEPetFoodBowl hasFood'),
    ('ZDEPopcornBox', MOUTH, 'currLevel'), ('RunningWater', f'{BUSH}/Roots', f'get {BUSH}/State/Stem Transform scale'),
    ('ZDEKettle', 'GuestMug/Opening', 'get GuestMug/Look/Sprites/Coffee Transform scale'), ('ZDEExtinguisher', FIRE, f'get {FIRE} BoxCollider enabled'),
    ('ZDEBrush', PAINT, 'chosenColor'), ('ZDEMakeAxe', LOG, 'get GuestWood ZDEChoppingWood hasBeenChoppped'),
    ('ZDEScissors', BUSH, f'get {BUSH} ZDESprout hasBeenCut'), ('ZDELeafBlower', LEAVES, f'get {LEAVES}/Full'),
    ('ZDESceneObjectDetector', MOUTH, 'state'), ('ZDEMuseumPen', BOOK, 'scriblingSound'), ('ZDEMagnifyingForBones', 'GuestBone', 'foundSound'),
    ('ZDEBrushForDinos', 'GuestBone', 'get GuestBone ZDEDinoBones curr'), ('ZDEDrumSticks', 'GuestDrum', BEAT), ('ZDELookTo', HAIR, 'sound'),
    ('ZDESoupLaddleSpawner', MOUTH, BITE),
    ('ZDEBroom', 'GuestPot', 'get GuestPot/Look/Sprites/Pieces'), ('ZDEVacum', 'GuestPot', 'get GuestPot/Look/Sprites/Pieces'),
)
# Whatever else somebody only notices, such as a sponge or a telephone: her hands tell.
TOOLS += tuple(('ZDDraggableObject', f'Guest/Look/Sprites/{part}', None) for part in ('Mask', 'Hat', 'Outfit'))
# Where those that look by themselves do so: a field that names the place or tells how far it is from them, or just how far.
ENDS = {
    'ZDEKettle': 'targetPoint', 'ZDEExtinguisher': 'hitPoint', 'ZDEBrush': 'offset', 'ZDEMakeAxe': 'targetPosition', 'ZDEScissors': [0, 0], 'ZDELeafBlower': [0, 0],
    'ZDESceneObjectDetector': 'offset', 'ZDEMuseumPen': [0, 0], 'ZDEMagnifyingForBones': [0, 0], 'ZDEBrushForDinos': [0, 0.2], 'ZDEDrumSticks': [0, 0.35],
    'ZDELookTo': [-1, 0], 'ZDEBroom': [0, -1.25], 'ZDEVacum': [-0.77, -0.05],
}
# These are not carried themselves: a press on them hands out the tool.
HANDING_OUT = {'ZDESoupLaddleSpawner': 'SoupLadle(Clone)'}
# These look for the ground, for who rides them, or on behalf of what lies on them.
ON_NOTHING = {'ZDEMop', 'ZDEDarts', 'ZDEDrivable', 'ZDEDrivableDraggable', 'ZDEStackableBottom'}
HELD, LOOKS = re.compile('Pointer(Hold|Drag)'), re.compile('FindWork|FindAt<|SweepAt|Physics::(Ray|Line|Cast|Overlap)|SensitivesUnderMe|SensitiveUnderMe')
READY = {
    'ZDEFoodItem': ['set THING ZDEFoodItem isCooked true'], 'ZDECup': ['set THING ZDECup scale 1'], 'ZDEBowl': ['set THING ZDEBowl scale 1'],
    'ZDEBottle': ['set THING ZDEBottle scale 1', 'call GuestGlass ZDECup Pour 1'],
    'ZDEBowlFromCave': ['call THING ZDECoffeeCup StartGrowingCoffee', 'step 400'],
    'ZDEHairColor': ['call Guest ZDECharacterController ChangeHairColor "#ff00ff"'],
    'ZDESilverware': ['set GuestCake ZDEFoodItem currentState 2'], 'ZDECereal': ['call GuestBowl ZDEBowl RemoveAll'],
    'ZDEPetFood': ['call GuestPetBowl ZDEPetFoodBowl Reset'], 'ZDEPopcornBox': ['call THING ZDEPopcornBox popcornState 5'],
    'ZDEKettle': ['call GuestMug ZDDraggableObject DestroyMe', 'step 60', 'call GuestMug ZDDraggableObject ResetToInitialPosition true'],      # empty
    'ZDEExtinguisher': [f'call {FIRE} ZDEFire FireUp', 'step 120'], 'ZDEBrush': ['set THING ZDEBrush chosenColor "#00000000"'],
    'ZDEMakeAxe': ['set THING ZDEMakeAxe axeHasBeenMade true'], 'ZDEScissors': [f'set {BUSH} ZDESprout allGrown true'],
    'ZDEBroom': ['call GuestPot ZDEBreaker Break'], 'ZDEVacum': ['call GuestPot ZDEBreaker Break'],
}
# What finds nothing there: a ladle has yet to be dipped, and a knife takes no bite. Whom the mystery bottle enchants has no hands.
ENCHANTING = 'ZDCVillageMisteryBottle'
USELESS = {'ZDECereal': {'cerealParticle': [None]}, 'ZDESilverware': {'type': [2, 3, 4, 5, 6, 7, 8, 9]}}
# Who drinks it up is a frog, and has no hands; who eats it up wears a puppet on one; a plant is soon as high as it gets.
FOR_GOOD = {'ZDEPotion', 'ZDECinemaMasks', 'RunningWater'}
HANDED = 'GuestGlass', 'GuestBowl', 'GuestPetBowl', 'GuestPlate', 'GuestMug'          # all else stands by itself
APART, FAR, LATEST = 2.5, 4, 400              # units; frames


class Walk:
    def __init__(self, play, room):
        self.play, self.room, self.do, self.guest, self.tried, self.kept = play, room, play.do, 'Guest', 0, {}
        self.ends = [self.do(f'room {room} {end}', 'step 2', 'room')['camera'][0] for end in (0, 1)]

    def get(self, path, *what):
        return self.play.game.ask(' '.join(['get', json.dumps(path), *what])).get('result')

    def look(self, x):
        left, right = self.ends
        return self.do(f'room {self.room} {min(max((x - left) / max(right - left, 0.01), 0), 1)}', 'step 2', 'room')['camera'][0]

    def found(self, thing):
        """Where it is now: what was lifted may lie beside its old place, as a carrot beside its bed."""
        alike = [] if self.get(thing['path']) else [*self.play.named(name(thing))]
        return {**thing, 'path': alike[0]['path']} if len(alike) == 1 else thing

    def put(self, thing, x):
        self.do(f'set {thing} ZDDraggableObject startXPos {x}', f'set {thing} ZDDraggableObject startYPos 0.4',
                f'call {thing} ZDDraggableObject ResetToInitialPosition false')

    def fill_hands(self, goal, far):
        """Of the guest: with the dish on which the thing acts, and a lollipop, or with two."""
        before, dish = self.kept, goal.partition('/')[0]
        self.kept = {'LeftHand': dish if dish in HANDED else 'GuestLollipop0', 'RightHand': 'GuestLollipop1'}
        for side, thing in self.kept.items():
            hand = f'Guest/Look/Sprites/{side}'
            if not self.holds(side):
                self.do(f'call {hand} ZDSocket DiscardAll', f'set {thing} ZDDraggableObject startSocket {self.get(hand, "ZDIdentifier ID")}',
                        f'call {thing} ZDDraggableObject ResetToInitialPosition true')
                if before.get(side) not in (None, thing):
                    self.do(f'set {before[side]} ZDDraggableObject startSocket 0')          # once broken, it would come back into her hand
                    self.put(before[side], far)

    def holds(self, side):
        return f'/Guest/Look/Sprites/{side}/' in '/' + self.get(self.kept[side])['path']

    def is_before_another(self, goal):
        kind, spot = goal.partition('/')[2], self.get(goal)['position']
        others = [each['path'] for each in self.do(f'receivers {self.room}') if each['path'].endswith(f'/{kind}') and goal not in each['path']]
        return any(math.dist(self.get(other)['position'], spot) < 1 for other in others)

    def tools(self):
        for thing in self.play.props(self.room):
            parts = (self.get(thing['path']) or {}).get('components', [])
            parts = parts if thing['carried'] else [part for part in parts if part in HANDING_OUT]
            yield from ((thing, *tool, parts) for tool in TOOLS if tool[0] in parts and ENCHANTING not in parts and self.acts(thing, *tool))

    def acts(self, thing, tool, goal, sign):
        """Bones are for dogs, and so is some shampoo."""
        if tool in ENDS or tool in HANDING_OUT:
            return True
        kind = self.get(goal, 'ZDHovering', 'hoverTag') or self.get(goal, 'ZDSocket', 'socketTag')
        tags, own = self.get(thing['path'], 'ZDDraggableObject'), self.get(thing['path'], tool)
        fits = [tag['hoverTag'] for tag in tags['hoverTags']] + [tag['socketTag'] for tag in tags['socketTags'] if sign or tag['onlyDetectHover']]
        return kind in fits and not any(own[field] in values for field, values in USELESS.get(tool, {}).items())

    def signs(self, called, tool, sign):
        """Of all that are called so: it may be in a hand by now."""
        if not sign:
            return []
        if ' ' in sign:
            answer = self.do(sign)
            if isinstance(answer, list):       # a splash is no portion
                answer = [int(10 * size) for size in answer]
            return [str(answer['active'] if isinstance(answer, dict) else answer)]
        return [sign] if sign in (BEAT, BITE) else sorted(str(self.get(each['path'], tool, sign)) for each in self.play.named(called))

    def take(self, thing, tool, end):
        """How far its working end is from the finger. None: a finger does not get it, or it has no such end."""
        reach = self.play.game.ask(f'reach {thing["path"]}').get('result')
        if not reach or not reach['at'] or (end is not None and not tips(reach)):
            return None
        x, y = reach['at'] if end is None else tips(reach)[end]
        self.do(f'touch 0 down world {x} {y}', 'step 2', f'touch 0 move world {x} {y + 0.6}', 'step 12')
        held = self.do('held')
        is_full = held and self.play.game.ask(f'call {json.dumps(held[0]["path"])} ZDESilverware isEmpty').get('result') is False     # from a dish on the way
        if not held or name(held[0]) != HANDING_OUT.get(tool, name(thing)) or is_full:
            self.do('touch 0 up', 'step 60')
            return None
        physics, place = self.get(held[0]['path'], 'ZDPhysics'), self.get(held[0]['path'])['position']
        end = physics['boxOffset'] if end is not None and any(physics['boxSize']) else [x - place[0], y + 0.6 - place[1]]
        if tool in ENDS:
            end = self.get(held[0]['path'], tool, ENDS[tool]) if isinstance(ENDS[tool], str) else ENDS[tool]
            if isinstance(end, str):
                end = [a - b for a, b in zip(self.get(end)['position'], place)]
        return [place[0] + end[0] - x, place[1] + end[1] - y - 0.6]

    def put_back(self, thing, tool):
        """A finger lifts it a little, and puts it back at once: as it is found, before others are filled."""
        self.look(thing['at'][0])
        sign = next((sign for called, _, sign in TOOLS if called == tool and sign and ' ' not in sign), None)       # its own
        if not sign or not (reach := self.play.game.ask(f'reach {thing["path"]}').get('result')) or not reach['at']:
            return
        before, (x, y) = self.signs(name(thing), tool, sign), reach['at']
        self.do('watch 1', f'touch 0 down world {x} {y}', 'step 2', f'touch 0 move world {x} {y + 0.6}', 'step 12', f'touch 0 move world {x} {y}', 'step 1')
        heard = {*self.do(f'touch 0 up world {x} {y}', 'watch 120')['sounds']} & {*before}
        if heard or self.signs(name(thing), tool, sign) != before:
            yield f'{thing["path"]} is put back, and {sign} was {before}; one hears {heard}'

    def faults(self, thing, tool, goal, sign, parts):
        middle = self.look(thing['at'][0])
        guest, is_left = goal.partition('/')[0], thing['at'][0] < middle
        guest, far = 'Guest' if guest in HANDED else guest, max(self.ends, key=lambda end: abs(end - thing['at'][0]))
        if guest != self.guest:                # else she stands before it
            self.put(self.guest, far)
            self.guest = guest
        near = FAR if tool in ENDS else APART  # some begin before they are there
        for apart in near, near + 1:           # before a laid table she might hide the plate that is meant
            self.put(guest, thing['at'][0] + (apart if is_left else -apart))
            self.do('call Guest ZDECharacterController removeShampooPS')
            self.fill_hands(goal, far)
            self.do('step 60')
            if not self.is_before_another(goal):
                break
        self.play.game.ask(f'listen {json.dumps(thing["path"])} {tool}')
        for frames in [0] if FOR_GOOD & {*parts} else [0, LATEST]:
            yield from self.use(self.found(thing), tool, goal, sign, frames)
        if tool not in ENDS and not FOR_GOOD & {*parts}:
            yield from self.use(self.found(thing), tool, goal, sign, 0, self.tried % 2)

    def use(self, thing, tool, goal, sign, frames, end=None):
        """A finger brings it there, and lifts after so many frames. It holds the middle, or the lower or upper end."""
        for line in READY.get(tool, ()):
            self.play.game.ask(line.replace('THING', json.dumps(thing['path'])))
        before = self.signs(name(thing), tool, sign)
        if not (away := self.take(thing, tool, end)):
            return
        self.tried += not frames and end is None
        x, y = (a - b for a, b in zip(self.get(goal)['position'], away))
        heard = set()
        self.do('events', f'touch 0 move world {x} {y}', *[f'step {frames}'] * bool(frames), f'touch 0 up world {x} {y}')
        for _ in range(0, LATEST, 40):
            heard |= {*self.do('watch 40')['sounds']}
        after, deed = self.signs(name(thing), tool, sign), f'{thing["path"]}{" by its end" * (end is not None)} let go at {goal} after {frames} frames'
        is_there = y > 0                       # no finger gets below the screen
        if sign and not frames and is_there and after == before and not heard & {*before} and not self.do('events'):     # what is eaten up is whole again at once
            yield f'{deed}: {sign} is {before}, and one hears {heard}'
        if self.do('held') or any(self.get(each['path'], 'ZDDraggableObject isMoving') for each in self.play.named(name(thing))):
            yield f'{deed} hangs there'
        yield from (f'{deed} pushes {self.kept[side]} out of the {side}' for side in self.kept if not self.holds(side))
        self.fill_hands(goal, x)
        for each in list(self.play.named(name(thing))):        # else it lies before the next one
            self.play.game.ask(f'call {json.dumps(each["path"])} ZDDraggableObject ResetToInitialPosition true')


def untried():
    """The classes that look around themselves while they are held, and have no line here."""
    files = [(file.stem, file.read_text()) for file in pathlib.Path(HERE, '../../game').glob('*/**/*.cpp') if 'core' not in file.parts]
    return {called for called, text in files if HELD.search(text) and LOOKS.search(text)} - {tool for tool, *_ in TOOLS} - ON_NOTHING


def faults(play, room, every):
    walk = Walk(play, room)
    tools = [*walk.tools()]
    tools = [tool for number, tool in enumerate(tools) if number % every == 0 or tool[1] in ENDS]
    for (_, tool), thing in {(thing['path'], tool): thing for thing, tool, *_ in tools}.items():
        yield from walk.put_back(thing, tool)
    for tool in tools:
        yield from walk.faults(*tool)
    if len(tools) > 3:                         # one alone may be full of something else
        yield from too_few(room, walk.tried, len(tools))
    print(f'{room}: {walk.tried} of {len(tools)} things', flush=True)


if __name__ == '__main__':
    assert not untried(), f'{untried()} look for what they work on, and nobody tries them'
    tell_faults(faults, *GUESTS)
