#!/usr/bin/env python3
"""Breaks one thing at a time and plays: broken.py GAME [--walks] CONTENT...

CONTENT are the folders that the game's content comes from. Each case must be told in one line of the log, and the
rest of the game goes on. With --walks, some of the walks through the rooms play in worlds that are broken in what each of
them looks for, and have to complain.
"""
import glob
import os
import resource
import shlex
import shutil
import signal
import subprocess
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor

from run import Failed, Game

HERE = os.path.dirname(os.path.abspath(__file__))


def cut(path):
    with open(path, 'rb') as file:
        whole = file.read()
    replace(path, whole[:len(whole) // 2])


def replace(path, content):
    if os.path.lexists(path):
        os.remove(path)                        # a link into the real content
    os.makedirs(os.path.dirname(path), exist_ok=True)
    with open(path, 'wb') as file:
        file.write(content if isinstance(content, bytes) else content.encode())


def change(old, new):
    def act(path):
        with open(path) as file:
            text = file.read()
        assert old in text, f'{path} no longer says {old}'
        replace(path, text.replace(old, new, 1))
    return act


def fill_disk():
    """No file can grow any more, as on a full disk."""
    signal.signal(signal.SIGXFSZ, signal.SIG_IGN)
    resource.setrlimit(resource.RLIMIT_FSIZE, (0, 0))


def text(content):
    return lambda path: replace(path, content)


# What is broken, how, and what the one line says. Names begin with the content folder or the game's own files.
CASES = [
    ('content/Showcase.json', cut, 'Showcase.json: line'),
    ('content/kitchen/Kitchen.json', cut, 'Kitchen.json: line'),
    ('content/kitchen/Kitchen.json', os.remove, 'no content file Kitchen'),
    ('content/cellar/Duck.json', change('"ZDIdentifier.ID"', '"ZDName.ID"'), 'there is no type ZDName'),
    ('content/cellar/Duck.json', change('"name": "Duck"', '"name": "Duck", "colour": 3'), 'an object has no colour'),
    ('content/managers/LastRoom.json', cut, 'LastRoom.json: line'),
    ('content/Languages/English.json', cut, 'English.json: line'),
    ('content/pictures/stages.showcase.kitchen.png', os.remove, 'showcase.kitchen'),
    ('content/pictures/stages.showcase.kitchen.png', cut, 'showcase.kitchen" cannot be read'),
    ('content/pictures/sprites.json', cut, 'sprites.json'),
    ('content/sounds/garden.ogg', os.remove, 'garden'),
    ('content/sounds/garden.ogg', text('no music'), 'garden'),
    ('content/RuntimeResources/bundlefile', os.remove, 'bundlefile'),
    ('content/RuntimeResources/bundlefile', cut, 'bundlefile is damaged'),
    ('content/videos/welcome-wide.ogv', cut, 'cut off'),
    ('content/living/DoorStates.json', cut, 'DoorStates.json'),
    ('content/living/DoorMoves.json', os.remove, 'DoorMoves'),
    ('content/managers/ZDSoundManager.json', text('{"type": "ZDSoundManager", "volume": "loud"}'), 'volume'),
    ('device.json', text('{"screen": "wide"}'), 'screen'),
    ('games/game/files/settings.json', text('{"a": '), 'settings.json'),
    ('games/game/files/ScriptableValues/Place.json', text('{"LastRoom": '), 'Place.json'),
    ('disk', None, 'cannot write'),
]

# Whatever went wrong with the pack, those who waited for it say so too.
AFTER_A_LOST_PACK = 'Null asset bundle!', 'RuntimeResources returned null IResourceLoader.'

# What is changed in a blueprint, which walks see it, and what they say.
DIE = change('"pointerDownSound":', '"OnPointerDown": [{"on": "TapSpot", "call": "ZDBehaviour.SetActive", "with": false}], "pointerDownSound":')
BLIND = [
    ('TapSpot.json', DIE, 'walks/presses.py Home Terrace', 'is gone'),
    ('TapSpot.json', DIE, 'walks/romp.py Home Terrace', 'is gone'),
    ('TapSpot.json', DIE, 'walks/answers.py Home Terrace', 'is gone'),
    ('BodySocket.json', change('"sortingOrder": "$order"', '"sortingOrder": 1'), 'walks/hands.py Home Terrace', 'hands are behind something'),
    ('Carried.json', change('"draggableScale":', '"OnPointerHold": [{"on": "Carried", "call": "ZDDraggableObject.LetGo"}], "draggableScale":'),
     'walks/held.py Home Terrace --every 4', 'a finger gets only 0'),
    ('Doll.json', change('"ZDDraggableObject.draggableScale":', '"ZDDraggableObject.OnPointerDrag": [{"on": "Doll", "call": "ZDDraggableObject.LetGo"}], "ZDDraggableObject.draggableScale":'),
     'walks/places.py Home Terrace', 'no finger brings Sam into Terrace'),
    ('Carried.json', change('"@footOffset"', '[0, 0]'), 'walks/stands.py Home Terrace --every 4', 'floats by'),
    ('PopcornHeap.json', change('"generateInPointer":', '"canSpawn": false, "generateInPointer":'), 'walks/handouts.py Home Terrace', 'does not give something'),
    ('StirStates.json', change(', "finished": "still"', ''), 'walks/lives.py 4_Fairy often Glade', 'only at the first taps'),
    ('StreetDroneStates.json', change('"OnTrigger"', '"OnNothing"'), 'undisturbed.py drone --every 1000', 'nothing has begun'),
]


def other_game(program, root, *options):
    """A program that starts the game with these options."""
    game = os.path.join(root, 'game')
    with open(game, 'w') as script:
        script.write(f'#!/bin/sh\nexec {shlex.join([program, *options])} "$@"\n')
    os.chmod(game, 0o755)
    return game


def walk(program, content, case):
    """Answers what is wrong: the walk that sees nothing."""
    name, damage, line, told = case
    with tempfile.TemporaryDirectory(prefix='blind-') as root:
        shipped, = (file for folder in content for file in glob.glob(f'{folder}/**/{name}', recursive=True))
        damage(shutil.copy(shipped, root))
        game = other_game(program, root, *(word for folder in [root, *content] for word in ('--content', folder)))
        script, *rest = line.split()
        answer = subprocess.run([sys.executable, '-B', os.path.join(HERE, script), game, *rest], capture_output=True, text=True)
        if not answer.returncode or told not in answer.stdout:
            return f'{line}, with another {name}: it says {answer.stdout}, not "{told}"'


def play(program, content, case):
    place, damage, told = case
    with tempfile.TemporaryDirectory(prefix='broken-') as root:
        copies = [os.path.join(root, f'content{number}') for number in range(len(content))]
        for folder, copy in zip(content, copies):
            shutil.copytree(folder, copy, copy_function=os.symlink)
        if place.startswith('content/'):       # in every folder that has it: a later one would stand in for it
            files = [os.path.join(copy, place[len('content/'):]) for copy in copies]
            assert any(map(os.path.exists, files)), f'there is no {place}'
            for file in filter(os.path.exists, files):
                damage(file)
        elif damage:
            damage(os.path.join(root, place))
        boots = any(folder in place for folder in ('RuntimeResources', 'videos'))     # used on the way into the game
        options = [word for copy in copies for word in ('--content', copy)] + ['--watch'] + ([] if boots else ['--skip-splash'])
        if place == 'device.json':
            options += ['--device', os.path.join(root, place)]
        game = Game(program, root, options, None if damage else fill_disk)
        try:
            for line in ('step 700' if boots else 'settle', 'room Kitchen 0.5', 'step 60', 'room Living 0.5', 'pause', 'resume', 'step 60', 'get Device Device app', 'log'):
                answer = game.ask(line)
                if not answer['ok'] and place != 'content/Showcase.json':
                    raise Failed(f'{line}: {answer["error"]}')
            errors = [line['text'] for line in answer['result'] if line['level'] != 'info' and line['text'] not in AFTER_A_LOST_PACK]
            isTooMuch = len(set(errors)) < len(errors) if place == 'disk' else len(errors) > 1     # a line for each file that is lost
            if not errors or isTooMuch or any(told not in error for error in errors):
                raise Failed(f'one line with "{told}" expected, not ' + ('\n    '.join(errors[:10]) or 'silence'))
            game.quit()
        except Failed as failure:
            game.process.kill()
            return f'{place}, {getattr(damage, "__name__", "full")}: {failure}'


def main():
    folders = [each for each in sys.argv[1:] if each != '--walks']
    program, *content = map(os.path.abspath, folders)
    tell, cases = (play, CASES) if len(folders) == len(sys.argv) - 1 else (walk, BLIND)
    with ThreadPoolExecutor(4) as together:
        failures = list(filter(None, together.map(lambda case: tell(program, content, case), cases)))
    sys.exit('\n'.join(failures) or None)


if __name__ == '__main__':
    main()
