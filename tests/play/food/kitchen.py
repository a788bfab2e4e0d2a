#!/usr/bin/env python3
"""What needs more than a script: kitchen.py GAME CASE [SEED]

  foods           a doll is fed every food and drink in stock
  afterWildPlay   after ten minutes of wild play the kitchen still makes every dish
"""
import json
import os
import sys
import tempfile

sys.path.insert(0, os.path.dirname(os.path.dirname(os.path.abspath(__file__))))
from run import Failed, Game, play  # noqa: E402
from wild import Child, Location, name_of  # noqa: E402

MOUTH = 'Mia/Look/Sprites/Mouth'


def ask(game, line):
    answer = game.ask(line)
    if not answer['ok']:
        raise Failed(f'{line}: {answer["error"]}')
    return answer['result']


def finger(game, *gestures):
    for gesture in gestures:
        for line in game.finger(gesture):
            ask(game, line)


def feed(game, thing, look):
    """Holds it at the mouth for three bites. Answers how it looked before each."""
    looks = [ask(game, look)]
    finger(game, f'take {thing}', f'bring {MOUTH}')
    for _ in range(20):
        ask(game, 'step 8')
        now = ask(game, look)
        if now not in looks:
            looks.append(now)
        if not ask(game, f'get {thing} ZDDraggableObject isMoving'):
            break
    finger(game, 'bring 96.6 0.5', 'release')
    return looks


def pieces(shown):
    """How many a picture has, by the 16 x 16 parts of it in which anything is drawn."""
    left, count = {divmod(part, 16) for part in range(256) if int(shown, 16) >> part & 1}, 0
    while left:
        count, piece = count + 1, [left.pop()]
        for x, y in piece:
            beside = {(x - 1, y), (x + 1, y), (x, y - 1), (x, y + 1)} & left
            left -= beside
            piece += beside
    return count


def foods(program, root, seed):
    with open(os.path.join(os.path.dirname(program), 'content', 'pictures', 'sprites.json')) as table:
        sprites = json.load(table)
    drawings = {name: sprite['hash'] for name, sprite in sprites.items()}
    game = Game(program, root, ['--scene', 'PantryStage'])
    ask(game, 'step 20')
    stock = [thing['path'] for thing in ask(game, 'touchables') if '/Shelf' in thing['path']]
    bitten, eaten = set(), []
    for path in stock:
        thing = path.split('/')[-1]
        if 'ZDEBottle' in ask(game, f'get {thing}')['components']:
            levels = feed(game, thing, f'get {thing}/Look/Sprites/Liquid ZDEWaterSpriteController fill')
            if len(levels) < 3 or levels != sorted(levels, reverse=True):
                raise Failed(f'{thing} was drunk from and showed the levels {levels}')
            continue
        ask(game, f'set {thing} ZDEFoodItem isCooked true')
        pictures = feed(game, thing, f'get {thing}/Look/Sprites SpriteRenderer sprite')
        if len({drawings[name] for name in pictures}) != 3:
            raise Failed(f'{thing} was eaten and showed {pictures}')
        if torn := [name for name in pictures if pieces(sprites[name]['shown']) > 1]:
            raise Failed(f'a bite has left loose pieces of {torn}')
        if ask(game, f'get {thing} ZDEFoodItem destroyAfterLastState'):
            eaten.append(path)
        bitten.add(drawings[pictures[1]])
    ask(game, 'step 1900')
    for path in eaten:
        if ask(game, f'get {path} ZDEFoodItem currentState') != 2:
            raise Failed(f'{path} is not whole again')
    if len(bitten) < 30:
        raise Failed(f'only {len(bitten)} foods show their bites')
    if problems := ask(game, 'problems'):
        raise Failed(problems)
    game.quit()


def set_door(game, door, is_open):
    if ask(game, f'get {door} ZDEDoor open') != is_open:
        ask(game, f'call {door} ZDEDoor NextState')
        ask(game, 'step 60')


def is_handed_out(kitchen, thing):
    """From a place that is filled again while the first one still lies about."""
    place = thing['path'].rpartition('/')[0]
    return any('Spawner' in part for path in (place, place.rpartition('/')[0]) for part in kitchen.ask(f'get "{path}"')['components'])


def views(game):
    """The kitchen from end to end. Dolls whom nobody sees are put away, and come back to who looks."""
    for place in (0, 0.5, 1):
        ask(game, f'room Kitchen {place}')
        yield ask(game, 'step 60')


def afterWildPlay(program, root, seed):
    kitchen = Location(program, root, 'FoodStage')
    stock = [name_of(thing) for thing in kitchen.things if thing['path'].startswith('Kitchen/') and '/Mia' not in thing['path']]
    handed_out = {name_of(thing) for thing in kitchen.things if name_of(thing) in stock and is_handed_out(kitchen, thing)}
    doors = [thing['path'] for thing in kitchen.ask('touchables Kitchen') if 'ZDEDoor' in kitchen.ask(f'get {thing["path"]}')['components']]
    every_room, kitchen.rooms = kitchen.rooms, [room for room in kitchen.rooms if room['RoomName'] == 'Kitchen']
    with open(os.path.join(root, 'wild.play'), 'w') as script:
        child = Child(kitchen, script, seed)
        for half in range(2):
            for _ in range(15):                # the child is brought back to the kitchen every 20 seconds
                child.romp(20)
            child.do('restart')
    kitchen.rooms = every_room
    kitchen.check()

    # All is still there for a finger, but for dishes that are not made yet and what lies in a pan or on a plate.
    game = kitchen.game
    for door in doors:
        set_door(game, door, True)
    ask(game, 'step 1900')
    for _ in views(game):
        pass
    found = kitchen.find_things()
    for name in stock:
        things = [thing for thing in found if name_of(thing) == name]
        if not things or len(things) > 1 and name not in handed_out:
            raise Failed(f'{name} is there {len(things)} times')
        if not things[0]['at'] and not any(place in things[0]['path'] for place in ('/Pool/', '/Free/Inside/', '/Top/Food/Egg')):
            raise Failed(f'no finger can take {things[0]["path"]}')

    # Tidying up: what goes into the bin returns to its place. Food first, or it would go along with its plate; and the
    # uppermost of a pile, or those above it would come down to other places.
    for thing in sorted(reversed(found), key=lambda each: -each['path'].count('/')):
        name, is_here = name_of(thing), thing['path'].startswith('Kitchen/')
        if name in kitchen.dolls and (is_here or '/' not in thing['path']):
            continue
        if '/Pool/' not in thing['path'] and (name in stock or is_here and thing['at']):
            if name in handed_out:             # one of several, perhaps side by side, and it may have gone with its plate
                game.ask(f'call "{thing["path"]}#1" ZDDraggableObject DestroyMe')
            else:
                ask(game, f'call {name} ZDDraggableObject DestroyMe')
    for _ in views(game):
        for name in kitchen.dolls:
            if ask(game, f'get {name}')['path'].startswith('Kitchen/'):
                ask(game, f'call {name} ZDDraggableObject ResetToInitialPosition false')
    for switch, is_on in ('Knob', 'Stove ZDEStove isOn'), ('Tap/Water', 'Tap ZDEWaterFiller isPlaying'):
        ask(game, 'room Kitchen 0.4')
        ask(game, 'step 5')
        if ask(game, f'get {is_on}'):
            finger(game, f'tap {switch}')
    ask(game, 'call MixingBowl ZDECrafting ClearInventory')
    for door in doors:
        set_door(game, door, False)
    ask(game, 'pause')
    game.quit()
    with open(os.path.join(os.path.dirname(os.path.abspath(__file__)), 'EveryDish.play')) as script:
        if play(program, script.readlines(), root):
            raise Failed('a dish could not be made')


if __name__ == '__main__':
    case = {'foods': foods, 'afterWildPlay': afterWildPlay}[sys.argv[2]]
    with tempfile.TemporaryDirectory(prefix='kitchen-') as folder:
        try:
            case(os.path.abspath(sys.argv[1]), folder, int(sys.argv[3]) if sys.argv[3:] else 1)
        except Failed as failure:
            sys.exit(str(failure))
