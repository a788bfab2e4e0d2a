#!/usr/bin/env python3
"""What looks the same does the same, in whatever room it lies: twins.py GAME LOCATION...

All that can be carried is compared with its twins. Two things with one picture, in the same colours, fit the same places, and
a cauldron or an altar knows them by the same text. Two that show the same in any colours, or are called the same, are made
of the same parts: what one of them does at a tap, over a bowl or in a hand, the other does, too. What looks like it in the same
room can be carried as well; and no doll starts in what lies about there, which she would only exchange for the same.
"""
import collections
import glob
import itertools
import json
import os
import re
import sys
import tempfile

from run import Game

# Sockets that hold only what is there from the start; and two that take whatever fits a hand, with a tag or without.
OWN = {'Garden\\Twig', 'Village\\Prize', 'Wizard\\Hole', 'Wizard\\CauldronKey', 'Wizard\\BushKey', 'Kitchen\\Larder', 'Living\\ToyChest'}
# Parts that a thing has for where it lies, how it is held or what it is given for, and the hearts of one teddy, not for what it does.
ASIDE = {'SortingGroup', 'BoxCollider', 'CircleCollider', 'PolygonCollider', 'Rigidbody', 'Transform', 'SpriteRenderer', 'Edition',
         'ZDIdentifier', 'ZDShareItem', 'ZDPhysics', 'ZDSprites', 'ZDDraggableObject', 'ZDGiftItem', 'ZDDayGiftItem', 'ZDEDraggableShifter',
         'ZDEDataHolder', 'ZDEFoodRefiller', 'Animator', 'ZDECharacterOffset', 'ZDEDraggableTransformer', 'ZDEOnClickParticleSystem'}
# What is only called the same, or has a secret: the names of the two, and what sets them apart.
APART = [re.compile(names) for names in (
    '.*Slice[0-9]', 'SunPiece', 'FirstStar', 'FirstDrop',        # bread and cake, and pieces of other games
    '(Laundry)?(Towel|Sock|Sponge)',                             # for drum and peg, for a pile, for a face
    'Cupcake|PuppetCupcake|SurpriseCake|ServedCake|Slice1|Smoothie1|Punch',  # a mask is baked into it, or a tray brings it
    'Sprayer|Nozzle',                                            # at the two ends of one hose
    'Mushroom',                                                  # the tailor's and the wizard's
    'Drum|Trumpet|Guitar',                                       # a lesson's: with sticks, at the mouth, heard at each touch
    'BathDuck',                                                  # one has a key on its back
    'Vase',                                                      # one breaks
)]
WORN = re.compile('/Look/Sprites/(Outfit|Shoes|Accessory|Neck|Wig|Glasses|Mask|Hat)/')
# Heaps that give what they show, a sign that shows what is wanted, locks, and a closet far from her who wears the same.
SHOWN = re.compile('Gems/Heap/|Cauldron/Marks/|/Mannequin|/Lock$|/SistersCloset/')
CONTENT = os.path.join(os.path.dirname(os.path.abspath(__file__)), '../../content')

Thing = collections.namedtuple('Thing', 'path look shows name places parts')


def looks():
    """Of each picture, by its name: what it looks like, and what it shows in whatever colours."""
    found = {}
    for path in glob.glob(f'{CONTENT}/**/icons.json', recursive=True):
        with open(path) as file:
            for name, icon in json.loads(re.sub(r'^\s*//.*', '', file.read(), flags=re.MULTILINE)).items():
                shows = [icon['icon'], icon.get('shapes'), icon.get('clip')]
                found[name] = json.dumps([*shows, icon.get('colours')], sort_keys=True), json.dumps(shows)
    for path in glob.glob(f'{CONTENT}/**/*.svg', recursive=True):
        with open(path) as file:
            drawing = re.sub(r'<!--.*?-->|\s+', ' ', file.read(), flags=re.DOTALL).partition('>')[2]  # without its size
        symbol = re.fullmatch(r'\s*<use href="(#[a-z-]+)"[^>]*/>\s*</svg>\s*', drawing)
        found[os.path.basename(path).removesuffix('.svg')] = drawing, symbol[1] if symbol else re.sub('#[0-9a-f]{3,8}', '', drawing)
    return found


def things(game, location, shown):
    for part in game.do('find /Look/Sprites'):
        path = part['path'].removesuffix('/Look/Sprites')
        if path == part['path']:
            continue
        get = lambda what: game.do(f'get {json.dumps(path)} {what}')
        parts = set(get('')['components'])
        picture = game.do(f'get {json.dumps(part["path"])} SpriteRenderer sprite') if 'ZDDraggableObject' in parts else None
        if picture not in shown:
            continue
        look, shows = shown[picture]
        text = get('ZDEDataHolder strings') if 'ZDEDataHolder' in parts else ''
        sockets = {tag['socketTag']['name'] for tag in get('ZDDraggableObject socketTags') if not tag['onlyDetectHover']} - OWN
        hovers = {tag['hoverTag']['name'] for tag in get('ZDDraggableObject hoverTags')}
        machine = get('StateMachine machine') if 'StateMachine' in parts else ''
        yield Thing(f'{location}: {path}', (look, str(game.do(f'get {json.dumps(part["path"])} SpriteRenderer color'))), shows,
                    path.rpartition('/')[2].partition('#')[0], {text, *sockets} - {''}, (parts - ASIDE) | hovers | {machine} - {''})


def stuck(game, location, shown):
    """What looks like a thing of the same room, and stays where it is."""
    for room in {each['path'].partition('/')[0] for each in game.do('find /Saved') if each['path'].endswith('/Saved')}:
        carried = tuple(f'{each["path"]}/' for each in game.do(f'touchables {room}') if each['carried'])
        pictures = [each for each in game.do(f'pictures {room}') if each['picture'] in shown and not SHOWN.search(each['path'])]
        taken = {shown[each['picture']][0]: each['path'] for each in pictures if each['path'].startswith(carried)}
        for each in pictures:
            if not each['path'].startswith(carried) and (twin := taken.get(shown[each['picture']][0])):
                yield f'{location}: {each["path"]} looks like {twin}, and cannot be carried'


def worn_twice(found):
    room = lambda thing: thing.path.partition('/')[0]
    lying = {(room(thing), thing.look): thing.path for thing in found if '/Look/Sprites/' not in thing.path and not SHOWN.search(thing.path)}
    return {f'{thing.path} looks like {lying[room(thing), thing.look]}' for thing in found
            if WORN.search(thing.path) and (room(thing), thing.look) in lying}


def differences(found, alike, does):
    """One line for each way to differ within a group: who lacks what the others have."""
    groups = collections.defaultdict(lambda: collections.defaultdict(list))
    for thing in found:
        groups[getattr(thing, alike)][frozenset(getattr(thing, does))].append(thing.path)
    for ways in groups.values():
        for (one, ones), (other, others) in itertools.combinations(ways.items(), 2):
            if not any(all(apart.fullmatch(path.rpartition('/')[2]) for path in (ones[0], others[0])) for apart in APART):
                yield f'{ones[0]} has {sorted(one - other)}, {others[0]} {sorted(other - one)}'


def main(program, *locations):
    shown = looks()
    found, faults = [], set()
    for location in locations:
        with tempfile.TemporaryDirectory() as root:
            game = Game(program, root, ['--scene', location, '--skip-splash'])
            game.do('settle', 'step 10')
            found += things(game, location, shown)
            faults.update(stuck(game, location, shown))
            game.quit()
    faults |= worn_twice(found)
    faults.update(line for alike, does in (('look', 'places'), ('shows', 'parts'), ('name', 'parts')) for line in differences(found, alike, does))
    print(f'{len(found)} things')
    return '\n'.join(sorted(faults)) or (0 if found else 'nothing can be carried')


if __name__ == '__main__':
    sys.exit(main(*sys.argv[1:]))
