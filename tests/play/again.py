#!/usr/bin/env python3
"""Machines and games work again while somebody keeps what they took or gave before: again.py GAME [--every N] [MACHINE...]

Of the thing that a machine needs, or has made, one is laid on the floor, the next is left in another room, and a third stays in
a finger. What grows anew has done so after two minutes; of the others there are twins. Then the machine works as on the first
day. When the one on the floor comes home then, because it is eaten or in the bin, nothing changes any more. With `--every` only
each Nth machine is played.
"""
import argparse
import fnmatch
import os
import re
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor
from dataclasses import dataclass

from run import Failed, Game, check

GROWN = 7500                                   # frames, two minutes and a bit


@dataclass
class Machine:
    place: str                                 # its scene, its room, and where the camera shows all of it
    kept: str                                  # what is kept; * and ? stand for what differs
    turn: list                                 # what a finger does; `A > B` carries
    question: str
    expectation: str
    twins: tuple = ('', '', '', '')            # stands for {} at each turn; None: no turn, and nothing is kept in that place
    collects: bool = False                     # the things are laid aside unused, and only the last turn is played
    begin: tuple = ()                          # what is done on arrival


ELSEWHERE = {'Home': 'Attic', '1_Castle': 'KingsRoom', '2_Village': 'Hotel', '3_Wizard': 'LivingRoom', '4_Fairy': 'KidsRoom'}
PINK_SCROLL, EARTH, WATER = 'PinkScrollPlace/Spot/PinkScroll', 'EarthPlace/Spot/Earth', 'WaterPlace/Spot/Water'
BLOSSOM, MUSHROOM = 'Blossoms/Spot/Blossom', 'Mushrooms/Spot/Mushroom'
POTION = [f'{EARTH} > Merger/Left', f'{WATER} > Merger/Right', 'step 200']
RUNES = ['Sun', 'Drop', 'Heart', 'Leaf', 'Moon']

MACHINES = {
    'toaster': Machine(
        'Home Kitchen 0', 'Slots/Right/Toast1', ['LeftToastPlace/Spot/Toast1 > Slots/Right', 'step 390'],
        'get Slots/Right/Toast1/Look/Sprites SpriteRenderer sprite', '. == "food-toast"', begin=['tap Fridge/Door']),
    'smoothie': Machine(
        'Home Kitchen 0', 'MixingBowl/Board/*/Smoothie?',
        ['take Milk', 'bring MixingBowl', 'step 90', 'release', 'Strawberry > MixingBowl', 'step 210'],
        'find MixingBowl/Board/', '. says "Smoothie"', begin=['tap Fridge/Door']),
    'oven': Machine(
        'Home Kitchen 0', '{}', ['{} > Range/Oven', 'tap OvenDoor', 'step 300', 'tap OvenDoor', 'step 40'],
        'get {} ZDEFoodItem isCooked', '. == true', twins=('Pie', None, 'Sausage', 'Pie'),
        begin=['tap Fridge/Door', 'tap Fridge/Freezer', 'step 20', 'tap OvenDoor']),
    'tap': Machine(
        'Home Kitchen 0.5', '{}', ['{} > Tap/Sink', 'tap Tap/Water', 'step 150'],
        'get {} ZDECup scale', '. >= 1', twins=('SpareGlass', None, 'Glass', 'SpareGlass'), begin=['tap Drinks']),
    'hearth': Machine(
        'Home Terrace 1', 'LogRack/Top/TopLog', ['LogRack/Top/TopLog > Hearth', 'step 60'],
        'get Hearth/Fire BoxCollider enabled', '. == true', collects=True),
    'cones': Machine(
        'Home Terrace 0.5', 'LeftHole/Spot/LeftCone',
        ['take spoon_icecream', 'bring 208.6 3.7', 'step 30', 'bring 208.85 5.8', 'step 40', 'bring 210.7 5.6', 'release'],
        'get LeftHole/Spot/LeftCone/Look/Sprites/Scoops', 'active == true'),
    'new washer': Machine(
        'Home Cellar 1', '{}',
        ['{} > NewWasher/Drum', 'tap NewWasher/Door', 'step 20', 'tap NewWasher/Button', 'step 600', 'tap NewWasher/Door', 'step 20'],
        'get {}/Look/Sprites/Stains SpriteRenderer color', '3 == 0', twins=('Shirt', 'Sock', 'Towel', 'Shirt'),
        begin=['tap NewWasher/Door', 'tap OldWasher/Door']),
    'old washer': Machine(
        'Home Cellar 1', '{}',
        ['{} > OldWasher/Drum', 'tap OldWasher/Door', 'step 20', 'tap OldWasher/Button', 'step 1000', 'tap OldWasher/Door', 'step 20'],
        'get {}/Look/Sprites/Stains SpriteRenderer color', '3 == 0', twins=('Shirt', 'Sock', 'Towel', 'Shirt'),
        begin=['tap NewWasher/Door', 'tap OldWasher/Door']),
    'tapes': Machine(
        'Home Playroom 0', '{}', ['{} > Player/Deck', 'step 30'],
        'get Player/Speakers/Quiet', 'active == true', twins=('MoonTape', 'FlowerTape', 'StarTape', 'MoonTape')),
    'records': Machine(
        'Home Playroom 1', '{}', ['{} > RecordPlayer/Turntable', 'step 30'],
        'get RecordPlayer/Speaker/Quiet', 'active == true', twins=('SunRecord', None, 'CloudRecord', 'SunRecord')),
    'puzzle': Machine(
        'Home Playroom 1', 'SunPiece', ['SunPiece > 456.8 4.4', 'CloudPiece > 457.8 4.4', 'TulipPiece > 456.8 3.4', 'DaisyPiece > 457.8 3.4'],
        'events', '*.event has "OnFull"', twins=('', None, None, ''), begin=['listen Puzzle/Board CheerWhenFull']),

    'pretzel': Machine(
        '1_Castle CastleKitchen 1', 'Baked/Spot/Pretzel', ['Box/Tray/Look/Sprites/Tin > BreadOven/Rack', 'tap BreadOven/Door', 'step 400'],
        'get Baked/Spot/Pretzel', 'active == true'),
    'cupcakes': Machine(
        '1_Castle CastleKitchen 1', 'Cupcakes/Place/Cupcake?', ['tap CakeOven/Open', 'step 30', 'tap CakeOven/Icon', 'step 170'],
        'find Cupcakes/Place/', '. says "Cupcake"', begin=['tap CakeOven/Door']),
    'pizza': Machine(
        '1_Castle CastleKitchen 1', 'Pizzas/Place/Pizza?', ['tap DragonOven/Open', 'step 30', 'tap DragonOven/Icon', 'step 170'],
        'find Pizzas/Place/', '. says "Pizza"', begin=['tap DragonOven/Door']),
    'royal washer': Machine(
        '1_Castle CastleKitchen 0', '{}',
        ['{} > RoyalWasher/Drum', 'tap RoyalWasher/Body/Door/Open', 'tap RoyalWasher/Body/Switch', 'step 2100', 'tap RoyalWasher/Body/Door/Full',
         'step 20'],
        'get {}/Look/Sprites/Stains SpriteRenderer color', '3 == 0', twins=('LeftSock', 'RightSock', 'Shorts', 'LeftSock'),
        begin=['tap RoyalWasher/Body/Door']),
    'catapult': Machine(
        '1_Castle GPS 0', 'LeftDent/Spot/LeftCabbage', ['LeftDent/Spot/LeftCabbage > Catapult/Axle/Bowl', 'tap Catapult', 'step 200'],
        'call Catapult/Axle/Bowl ZDSocket Count', '. == 0', collects=True),

    'ice cream': Machine(
        '2_Village GPS 0.3', 'IceCart/Chocolate/Cone?', ['IceCart/Cones > IceCart/Chocolate', 'step 150'],
        'find IceCart/Chocolate/', '. says "Swirl"'),
    'well': Machine('2_Village GPS 0.6', 'Bucket/Catch/Well*', 6 * ['tap Well/Crank', 'step 60'], 'find Bucket/Catch/', '. says "Well"'),
    'balloons': Machine(
        '2_Village Rides 0.49', 'Rides/*Balloon', ['tap Pump/Bottle', 'step 245'],
        'find Nozzle/', '. omits "Balloon"', twins=(None, None, '', '')),
    'clown': Machine(
        '2_Village Fair 0.5', 'Clown/Tray/Prize*', ['take WaterGun', 'bring 112 4.5', 'step 150', 'release', 'step 150'],
        'find Clown/Tray/', '. says "Prize"'),
    'jigsaw': Machine(
        '2_Village Fair 1', 'SunPiece',
        ['SunPiece > SunSlot', 'RainbowPiece > RainbowSlot', 'ElephantPiece > ElephantSlot', 'TentPiece > TentSlot', 'puzzleHeart > HeartSlot',
         'step 200'],
        'find Slot/Spot/', '. == []', twins=('', None, None, '')),
    'fortune teller': Machine(
        '2_Village Fair 1', 'FortuneTeller/Tray/FortuneBall?', ['tap FortuneTeller', 'step 200'],
        'find FortuneTeller/Tray/', '. says "FortuneBall"'),
    'films': Machine(
        '2_Village Cinema 0', '{}', ['{} > Projector/Spindle', 'step 30'],
        'call Fixed/Screen VideoPlayer IsPlaying', '. == true', twins=('DuckReel', None, 'FlowerReel', 'DuckReel')),
    'photos': Machine('2_Village Salon 1', 'Booth/Prints/Print?', ['tap Booth/Camera', 'step 60'], 'find Booth/Prints/', '. says "Print"'),
    'hats': Machine(
        '2_Village Tailor 0.5', '{}', ['{} > HatMachine/Needle', 'StarSpool > HatMachine/Pin', 'step 110'],
        'get {}/Look/Sprites/threadDecor SpriteRenderer sprite', '. == "tailor-trim-star"', twins=('Boater', None, 'Bowler', 'Boater')),
    'wigs': Machine(
        '2_Village Tailor 0.5', 'Jun/Look/Sprites/Hat/*Wig', ['tap WigMachine/Tick', 'step 150'],
        'find Jun/Look/Sprites/Hat/', '. says "Wig"', twins=('', None, '', ''),
        begin=['tap DollsButton', 'step 60', 'tap Groups/TeenBoys', 'step 60', 'Jun/Look/Sprites/Head > 307.8 4.1',
               'call Shelf BottomMenu HideMenu true', 'step 60']),
    'stove': Machine(
        '2_Village Tailor 1', '{}', ['{} > Stove'],
        'get Stove/Flames', 'active == true', twins=('Log', None, None, 'SpareLog'), collects=True),
    'presents': Machine(
        '2_Village Tailor 0', 'GiftDesk/Top/giftBox*', ['{} > GiftDesk/Top', 'tap GiftDesk/Wrap', 'step 60'],
        'find GiftDesk/Top/giftBox', '. says "Inside/{}"', twins=('Teddy', 'Yarn', 'Purse', 'Handbag')),
    'cures': Machine(
        '2_Village Tailor 1', BLOSSOM, [f'{BLOSSOM} > CureMachine/LeftDish', f'{MUSHROOM} > CureMachine/RightDish', 'step 120'],
        'find CureMachine/Tap/Spout/', '. says "Cure"', collects=True),
    'toys': Machine(
        '2_Village School 1', 'Needle/SoftToy',
        ['{} > SewingMachine/Needle', 'Thread > SewingMachine/Spindle', 'Stuffing > SewingMachine/Basket', 'step 180'],
        'get Needle/SoftToy', 'active == true', twins=('BearFabric', None, 'BunnyFabric', 'CatFabric')),
    'thread': Machine(
        '2_Village School 1', 'ThreadSupply/Spot/Thread',
        ['BearFabric > SewingMachine/Needle', 'ThreadSupply/Spot/Thread > SewingMachine/Spindle', 'Stuffing > SewingMachine/Basket', 'step 180'],
        'get Needle/SoftToy', 'active == true', collects=True),
    'colours': Machine(
        '2_Village School 1', 'ColourMachine/Spout/LeftFlask',
        ['RedPaint > ColourMachine/Funnel', 'LeftFlaskSupply/Spot/LeftFlask > ColourMachine/Spout', 'step 180'],
        'get ColourMachine/Spout/LeftFlask/Look/Sprites/Liquid ZDEWaterSpriteController fill', '. == 1'),
    'carpentry': Machine(
        '2_Village School 0.6', 'Vice/Log?',
        ['Workbench/Crate > Workbench/Vice', 'take Saw', 'bring Workbench/Vice', 'step 175', 'bring SawHook', 'release', 'take Plane',
         'bring Workbench/Vice', 'step 175', 'bring PlaneHook', 'release'],
        'get Vice/Log?/Look/Sprites SpriteRenderer sprite', '. == "school-boat"'),
    'burner': Machine(
        '2_Village School 1', 'RightFlaskSupply/Spot/RightFlask', ['RightFlaskSupply/Spot/RightFlask > Tripod/Ring', 'step 60'],
        'sounds', '*.clip has "bubbles-loop"', collects=True, begin=['tap Burner/Look/Sprites/Knob']),
    'tinder': Machine(
        '2_Village Museum 0.55', 'Spot/Tinder', ['Spot/Tinder > Stone/Plank/Look', 'Spot/FireStick > Stone/Plank/Look'],
        'get Stone/Plank/Look/Sprites/Fire ZDEFire fireHealth', '. == 1', collects=True),
    'fire': Machine(
        '2_Village Museum 0.55', 'Stone/Plank', ['Spot/Tinder > Stone/Plank/Look', 'Spot/FireStick > Stone/Plank/Look'],
        'get Stone/Plank/Look/Sprites/Fire ZDEFire fireHealth', '. == 1'),

    'altar': Machine(
        '3_Wizard SecretRoom 0.75', PINK_SCROLL, ['PinkCrystal > Altar/Top', f'{PINK_SCROLL} > Altar/Top', 'step 100'],
        'get PinkCrystal/Look/Sprites/Woken', 'active == true', collects=True),
    'crystals': Machine(
        '3_Wizard SecretRoom 0.75', 'Altar/Top/PinkCrystal', ['Crystals/*PinkCrystal > Altar/Top', f'{PINK_SCROLL} > Altar/Top', 'step 100'],
        'get Altar/Top/PinkCrystal/Look/Sprites/Woken', 'active == true'),
    'mound': Machine(
        '3_Wizard SecretRoom 1', 'Hole/BlueCrystal', 3 * ['tap 458.7 1.9', 'step 10'], 'get Hole/BlueCrystal', 'position.1 < 3'),
    'elements': Machine('3_Wizard SecretRoom 0', EARTH, POTION, 'get Merger/Middle/FlowerPotion', 'active == true', collects=True),
    'potions': Machine('3_Wizard SecretRoom 0', 'Merger/Middle/FlowerPotion', POTION, 'get Merger/Middle/FlowerPotion', 'active == true'),
    'brew': Machine(
        '3_Wizard TreeRoom 0.1', 'BrownLeafPlace/Spot/BrownLeaf', ['BrownLeafPlace/Spot/BrownLeaf > Cauldron', 'step 60'],
        'get Cauldron ZDCWizardTreeRoomCauldron lastRecipe', '. == "leaf_cauldron_brown"', collects=True),
    'key': Machine(
        '3_Wizard TreeRoom 0.1', 'CloverPlace/Spot/Clover', [*(f'{gem}Place/Spot/{gem} > Cauldron' for gem in ('Clover', 'Rose', 'Gem')), 'step 120'],
        'get CauldronKey', 'position.1 < 2', collects=True),
    'topiary': Machine(
        '3_Wizard TreeRoom 1', 'KeyPlace/BushKey', ['take Scissors', 'bring Bush/Crown', 'step 200', 'bring 408.2 5.7', 'release'],
        'get KeyPlace/BushKey', 'position.1 < 4'),
    'soup': Machine(
        '3_Wizard KitchenRoom 0.6', '{}', ['take PinkPotion', 'bring SoupCauldron/Soup', 'release', 'step 5'],
        'get Saved/Cloud/Lightning SpriteRenderer sprite', '. says "weather-flash"', twins=('BluePotion', 'GoldPotion', 'GreenPotion', ''),
        collects=True),
    'gold lion': Machine(
        '3_Wizard WorkShopRoom 0', 'GoldLion/Jaw/Mouth/LionToy*', [*(f'RedGems > GoldLion/Setting{hole}/Hole' for hole in (1, 2, 3)), 'step 200'],
        'find GoldLion/Jaw/Mouth/', '. says "LionToy"'),
    'loom': Machine(
        '3_Wizard WorkShopRoom 1', 'YarnBasket', ['events', 'YarnBasket > Loom/Spindle', 'tap Loom/OffLever', 'step 160'],
        'events', '*.event has "OnDraggableSpawned"', twins=(None, '', '', ''), collects=True, begin=['listen Loom/Cloth ConjuringSpawner']),
    'lectern': Machine(
        '3_Wizard SecretRoom 0.4', 'SecretRoom/Saved/Floor*/RedStaff',
        ['events', 'take RedBook', 'bring 446.8 6.6', 'bring Lectern/Desk', 'release', 'step 260'],
        'events', '*.event has "OnDraggableSpawned"', begin=['listen Lectern/Red ConjuringSpawner']),
    'jade lion': Machine(
        '3_Wizard WorkShopRoom 0', 'JadeLion/Jaw/Mouth/LionCrown*', [*(f'BlueGems > JadeLion/Setting{hole}/Hole' for hole in range(1, 6)), 'step 200'],
        'find JadeLion/Jaw/Mouth/', '. says "LionCrown"'),
    'shrine': Machine(
        '3_Wizard WorkShopRoom 0.4', 'DozazShrine/Fur/Hole/RedGem?', ['RedGems > DozazShrine/Fur/Hole', 'step 150'],
        'get Platform/Dozaz/Look/Sprites/Fur SpriteRenderer color', '1 ~ 0.29'),
    'smith': Machine(
        '3_Wizard WorkShopRoom 1', 'SmithsBench/Small/Tray/*Ornament',
        ['GoldTub > SmithsBench/Anvil', 'take SmithsHammer', 'bring 266 4.3', 'step 90', 'bring SmithsBench/HammerRest', 'release', 'step 60'],
        'find SmithsBench/Small/Tray/', '. says "Ornament"'),

    'fireflies': Machine(
        '4_Fairy Glade 0.5', '{}', ['tap {}', 'step 5', '{} > FlaskHollow', 'tap FireflyWheel', 'step 60'],
        'get {}/Look/Sprites/Light', 'active == true', twins=('FireflyFlask', None, 'SecondFireflyFlask', 'FireflyFlask')),
    'dew': Machine(
        '4_Fairy GPS 0', '{}', ['{} > DewHollow', 'tap DewTree', 'step 300'],
        'get {} ZDECup scale', '. >= 1', twins=('DewGlass', None, 'SecondDewGlass', 'DewGlass')),
    'ice gate': Machine(
        '4_Fairy RuneRoom 0', 'Bed/SunRune', [*(f'Bed/{rune}Rune > Slots/{rune}Rune' for rune in RUNES), 'step 200'],
        'get IceGate ZDCFairyRunicRoomGemSystem gateBroken', '. == true', twins=(None, None, '', ''), collects=True),
    'ice anvil': Machine(
        '4_Fairy RuneRoom 1', 'IceAnvil/Top/Shard*',
        [*(f'tap {x}.1 6.5' for x in range(211, 217)), 'step 90', 'SnowSill/Shard* > IceAnvil/Top', 'step 60'],
        'get IceAnvil/Top/Shard*/Look/Sprites SpriteRenderer sprite', '. omits "ice-shard"'),
    'lamp': Machine(
        '4_Fairy ParentsRoom 1', '{}', ['{} > GemHollow', 'step 70'],
        'get GemLamp/Orb', 'position.1 > 4.3', twins=('RedGem', 'GreenGem', 'PinkGem', 'RedGem')),
    'magic table': Machine(
        '4_Fairy TreeHouse 1', '{}', ['{} > MagicTable/Top/Dish', 'step 30'],
        'get MagicTable/Top SpriteRenderer color', '. != [1, 1, 1, 1]', twins=('Grapes', 'Apple', 'Pear', 'Grapes')),
    'trunk': Machine(
        '4_Fairy TreeHouse 0.6', 'TrunkDoor/Hollow/*', ['tap TrunkDoor/Open', 'step 2000', 'tap TrunkDoor/Shut', 'step 10'],
        'find TrunkDoor/Hollow/', '. says "Look/Sprites"', begin=['tap TrunkDoor/Shut']),

    'runes': Machine(
        'RunicRoomScene RuneCircle 0.5', 'WaveRune', [f'{rune}Rune > RuneWheel/{rune}/Socket' for rune in ('Wave', 'Peak', 'Whirl', 'Tree')],
        'get RuneWheel/Glow', 'active == true', twins=('', None, None, '')),
    'gem chain': Machine(
        'GemCraftingScene GemCave 0.5', 'Spring/Cup3/*', ['Spring/Cup3/* > Chain1', 'step 30'],
        'call Chain1 ZDSocket Count', '. == 1', twins=('', None, '', ''), collects=True),
}


class Child(Game):
    def __init__(self, program, root, machine):
        scene, self.room, self.camera = machine.place.split()
        self.other, self.begin = ELSEWHERE.get(scene), machine.begin
        super().__init__(program, root, ['--skip-splash', '--scene', scene])

    def enter(self):
        self.do('settle', 'step 90')
        self.ask('set CurrentDay ScriptableIntValue _value 7')  # no daily reward over the room
        self.look(self.room, self.camera)
        self.play(self.begin)
        self.do('step 40')
        return self.look(self.room, self.camera)

    def place(self, thing):
        """A socket without a picture has a middle, too."""
        thing = self.out(thing)
        try:
            return super().place(thing)
        except Failed:
            for each in self.do(f'receivers {self.room}') + self.do(f'touchables {self.room}'):
                if each['path'].endswith(f'/{thing}') and each['at']:
                    return each['at']
            raise

    def play(self, steps, twin=''):
        for step in steps:
            thing, is_carried, place = step.replace('{}', twin).partition(' > ')
            self.do(f'carry {thing} to {place}' if is_carried else thing)

    def look(self, room, camera):
        return self.do(f'room {room} {camera}', 'step 10', f'room {room} {camera}')['camera'][0]

    def out(self, thing):
        """The path of one that is no longer in stock, if the name has a *. Of several in one place it is the last."""
        if not set(thing) & set('*?'):
            return thing
        found = [each['path'] for each in self.do(f'find {re.split("[*?]", thing)[0]}') if each['active'] and '/Pool' not in each['path']]
        found = [path for path in found if fnmatch.fnmatch(path, f'*{thing}')]
        if not found:
            raise Failed(f'no {thing} is out')
        path = min(found, key=len)
        return path + f'#{found.count(path)}' * (found.count(path) > 1)

    def lift(self, thing):
        """Answers its name."""
        self.do(f'take {thing}')
        held = [each['path'] for each in self.do('held')]
        if len(held) != 1:
            raise Failed(f'a finger that takes {thing} holds {held}')
        return held[0]

    def floor(self, middle):
        """Its freest spot."""
        spots = [f'{middle + aside} 0.7' for aside in (0, 1, -1, 2, -2, 3, -3, 4, -4, 5, -5, 6, -6)]
        return min(spots, key=lambda spot: len(self.do(f'targets {spot}')))


    def see(self, machine, twin):
        """It has done its work."""
        word, *rest = machine.question.replace('{}', twin).split(' ', 2)
        if word == 'get':
            rest[0] = self.out(rest[0])
        check(self.ask(' '.join([word, *rest])), machine.expectation.replace('{}', twin))


def play(game, machine):
    middle = game.enter()

    def use(twin):
        game.play(machine.turn, twin)
        game.see(machine, twin)

    def keep(twin):
        if not machine.collects:
            use(twin)
        return game.out(machine.kept.replace('{}', twin))

    first, second, third, last = machine.twins
    if first is not None:
        on_floor = game.lift(keep(first))
        game.do(f'bring {game.floor(middle)}', 'release', f'step {GROWN}')
    if second is not None:
        game.lift(keep(second))
        game.do(f'bring {game.look(game.other, 0.5)} 0.7', 'release', f'step {GROWN}')
        game.look(game.room, game.camera)
    held = []
    if third is not None:
        x, y = game.place(keep(third))
        game.do(f'touch 1 down world {x} {y}', 'step 2', f'touch 1 move world {x} {y + 0.5}', 'step 2',
                f'touch 1 move world {middle} 8', f'step {GROWN}')
        held = [each['path'] for each in game.do('held')]
        if len(held) != 1:
            raise Failed(f'the other finger holds {held}')

    use(last)
    if None not in (first, third) and (first == '' or first != last):  # it was not needed again
        lies = [each['path'] for each in game.do(f'find /{on_floor}') if fnmatch.fnmatch(each['path'], f'{game.room}/*/Floor*/{on_floor}')]
        if not lies:
            raise Failed(f'{on_floor} is gone from the floor')
        game.do(f'call {lies[0]}{"#1" * (len(lies) > 1)} ZDDraggableObject DestroyMe', 'step 60')
        if machine.question != 'events':
            game.see(machine, last)
    if [each['path'] for each in game.do('held')] != held:
        raise Failed(f'a finger has lost {held}')
    check(game.ask('problems'), '. == []')


def fault(program, name):
    with tempfile.TemporaryDirectory(prefix='again-') as root:
        game = Child(program, root, MACHINES[name])
        try:
            play(game, MACHINES[name])
        except Failed as failure:
            return f'{name}: {failure}'
        finally:
            game.process.kill()
            game.process.wait()


def play_machines(description, fault, names):
    """Those that are named, or every so many of all."""
    parser = argparse.ArgumentParser(description=description, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument('game', type=os.path.abspath)
    parser.add_argument('machines', nargs='*')
    parser.add_argument('--every', type=int, default=1)
    wanted = parser.parse_intermixed_args()
    with ThreadPoolExecutor(3) as several:
        faults = list(filter(None, several.map(lambda name: fault(wanted.game, name), wanted.machines or names[::wanted.every])))
    sys.exit('\n'.join(faults) or None)


if __name__ == '__main__':
    play_machines(__doc__, fault, list(MACHINES))
