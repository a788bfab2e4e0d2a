#!/usr/bin/env python3
"""memory.py BUILD [--full]: builds generated rooms of real size and walks through all of them twice.

Every room has a backdrop, 63 things on a page of 10 MB, ten sounds and a tune. Without --full there are two small
locations, built with the usual cache; with it five locations of eleven rooms, built from nothing with the game's
own content.
"""
import os
import sys
import tempfile
from pathlib import Path

from builder import SOURCES, drawing, start_builder, write

sys.path.append(str(SOURCES / 'tests/play'))
from run import Failed, Game

BUILD = Path(sys.argv[1])
IS_FULL = '--full' in sys.argv
LOCATIONS = {f'Land{land}': [f'Land{land}Room{room}' for room in range(11 if IS_FULL else 8 if land == 0 else 2)]
             for land in range(5 if IS_FULL else 2)}
# The room itself, its two neighbours, the one that was left last, and the screen with what all rooms share.
MOST_PICTURES_MB, MOST_SOUNDS_MB = 4 * 11 + 30, 4 * 9 + 5


def expect(holds, text):
    if not holds:
        raise Failed(text)


def room_files(name, number, place, ring):
    word, hue = name.lower(), number * 37 % 360
    files = {f'{word}-wall.svg': drawing(f'<rect width="1728" height="720" fill="hsl({hue},50%,70%)"/>', 1728, 720)}
    sounds = {f'{word}-{i}': [{'synth': f'0.8 sine {200 + 10 * number + i}', 'effects': 'channels 2'}] for i in range(10)}
    sounds[f'{word}-tune'] = [{'synth': f'38.4 sine {200 + number}', 'effects': 'channels 2'}]
    things = []
    for i in range(63):
        side = 300 if i < 6 else 100
        shape = f'<use href="#star" color="hsl({hue + i},80%,50%)" transform="scale({side / 40}) translate(20 20)"/>'
        files[f'{word}-{i}.svg'] = drawing(shape, side, side)
        kind = {'blueprint': 'Tapped', 'sound': f'{word}-{i}'} if i < 10 else {'blueprint': 'Carried', 'travels': i % 3 == 0}
        things.append({**kind, 'name': f'Thing{i}', 'picture': f'{word}-{i}', 'position': [2.5 + i * 0.3, 0.2 + i % 4 * 0.4]})
    files['sounds.json'] = sounds
    files[f'{name}.json'] = {'blueprint': 'Room', 'name': name, 'left': 48 * (place + 1), 'right': 48 * (place + 1) + 24,
                             'backdrop': f'{word}-wall', 'tune': f'{word}-tune', 'saved': things,
                             'toLeft': ring[place - 1], 'toRight': ring[(place + 1) % len(ring)]}
    return {f'{word}/{file}': content for file, content in files.items()}


def generate(stage):
    for number, (scene, ring) in enumerate(LOCATIONS.items()):
        for place, room in enumerate(ring):
            write(stage, room_files(room, 11 * number + place, place, ring))
        write(stage, {f'{scene}Rooms.json': {'type': 'ZDGeneralGameManager', 'startRoom': {'RoomName': ring[0]}}})
        write(stage, {f'{scene}.json': [
            {'blueprint': 'GameManager', 'place': scene, 'visited': number > 0}, {'blueprint': 'Saving'},
            *({'blueprint': room} for room in ring)]})


def build(root):
    builder = start_builder(BUILD, SOURCES / 'content', root / 'stages', root / 'built', root / 'cache' if IS_FULL else None)
    mistakes = builder.stderr.read()
    _, status, usage = os.wait4(builder.pid, 0)
    expect(status == 0, f'the content does not build: {mistakes}')
    print(f'the build took {usage.ru_maxrss // 1024} MB and {usage.ru_utime + usage.ru_stime:.0f} s of processor time')
    expect(usage.ru_maxrss < 1 << 20, 'the build needs more than 1 GB')


def walk(game):
    """Through all rooms; the memory at the end."""
    def ask(line):
        answer = game.ask(line)
        expect(answer['ok'], f'{line}: {answer.get("error")}')
        return answer.get('result')

    for scene, ring in LOCATIONS.items():
        for line in f'scene {scene}', 'settle', f'room {ring[0]}', 'step 2':
            ask(line)
        for room in ring[1:] + ring[:1]:
            late = ask('memory')['late_pictures']
            ask(f'room {room} 0.5')
            ask('step 1')
            expect(ask('memory')['late_pictures'] == late, f'{room} was not unpacked before its first frame')
            ask('step 2')
            memory = ask('memory')
            expect(memory['pictures_mb'] < MOST_PICTURES_MB and memory['sounds_mb'] < MOST_SOUNDS_MB, f'in {room}: {memory}')
            expect(any(voice['clip'] == f'{room.lower()}-tune' and voice['volume'] > 0 for voice in ask('sounds')), f'{room} is silent')
        for line in 'pause', 'resume', 'settle':       # saves, so that the second round loads
            ask(line)
    complaints = [line['text'] for line in ask('log') if line['level'] != 'info']
    expect(not complaints, '\n'.join(complaints[:10]))
    return ask('memory')


def main(root):
    generate(root / 'stages/generated')
    build(root)
    folders = root / 'built/stages/generated', root / 'stages/generated', root / 'built/content', SOURCES / 'content'
    game = Game(BUILD / 'game', root, [word for folder in folders for word in ('--content', folder)] + ['--watch', '--scene', 'Land0'])
    try:
        first, second = walk(game), walk(game)
        print(f'after one round {first}\nafter two {second}')
        expect(first['resident_mb'] <= 450, 'more than 450 MB after all rooms')
        expect(second['resident_mb'] - first['resident_mb'] <= 20, 'the second round costs more than 20 MB')
        game.quit()
    finally:
        game.process.kill()


if __name__ == '__main__':
    with tempfile.TemporaryDirectory(prefix='memory-') as folder:
        try:
            main(Path(folder))
        except Failed as failure:
            sys.exit(str(failure))
