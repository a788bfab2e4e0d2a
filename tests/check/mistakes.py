#!/usr/bin/env python3
"""Plants one mistake at a time in the sound content of `house`: mistakes.py GAME BUILT_CONTENT CONTENT

`game --check` must tell each in exactly one line, with file and line, however often its blueprint is used.
"""
import os
import shutil
import subprocess
import sys
import tempfile
from concurrent.futures import ThreadPoolExecutor

BASES = ('shared/things/Room.json', 'shared/things/Carried.json', 'shared/things/Tapped.json', 'interface/arrows/Arrow.json',
         'managers/TagCatalogue.json')

# The file, what stands in it, what is put instead, and the place and words of the complaint.
CASES = [
    ('Hall', '"#Coin"', '"#Key"', 'Hall.json:6', 'another kind, Hall/Saved/Key'),
    ('Hall', '[["#Key"]]', '[["#Kay"]]', 'Hall.json:12', 'nothing has this identifier'),
    ('Hall', '"#Hatch"', '"#Sign"', 'Hall.json:17', 'Hall/Fixed/Sign has this ID too'),
    ('Lemon', 'Plate', 'Plaet', 'Lemon.json:2', 'tag Food\\Plaet; one has Food\\Plate'),
    ('Hall', '{"socketTag": ["Food\\\\Plate"]}', '{"socketTag": ["Miscs\\\\TrashCna"]}', 'Hall.json:5', 'code knows Miscs\\TrashCan'),
    ('Hall', 'CharLeftHand', 'CharLeftFoot', 'Hall.json:5', 'no built-in tag'),
    ('Hall', '"Cellar"', '"Celar"', 'Hall.json:1', 'no room "Celar"'),
    ('HouseRooms', '"Hall"', '"Hell"', 'House.json:3', 'no room "Hell"'),
    ('House', '"left": 96', '"left": 60', 'House.json:6', 'Cellar overlaps Hall'),
    ('House', '"tiptoe"', '"baking"', 'House.json:6', 'Cellar plays the same tune as Hall'),
    ('House', ', {"type": "AudioListener"}', '', 'House.json:3', 'no AudioListener'),
    ('Hall', '"welcome"', '"wellcome"', 'Hall.json:15', 'no English text "wellcome"'),
    ('Hall', 'Zandrel.Core.ZDSocket', 'ZDSocket', 'Hall.json:10', 'full name'),
    ('Hall', 'Zandrel.Core.ZDSocket', 'Zandrel.Core.ZDPhysics', 'Hall.json:10', 'Plate has no ZDPhysics'),
    ('GateStates', '"$taps"', '"taps"', 'GateStates.json:4', 'begins with $'),
    ('GateStates', '"Play"', '"Pley"', 'GateStates.json:5', 'no method "Pley"'),
    ('GateStates', '"with": "open"', '"with": "opn"', 'GateStates.json:5', 'no state "opn"'),
    ('GateStates', '"Picture:', '"Pic:', 'GateStates.json:6', 'no Pic below it'),
    ('GateStates', '"arrow"', '"arow"', 'GateStates.json:6', 'no Sprite "arow"'),
    ('Hall', '"with": "shut"', '"with": "shot"', 'Hall.json:7', 'no state "shot"'),
    ('Hall', '"instead", ', '', 'Hall.json:7', 'drops the call of Play'),
    ('Gate', '"GateStates"', '"GateStats"', 'Gate.json:4', 'no state machine "GateStats"'),
    ('Gate', '"taps"', '"tap"', 'Gate.json:4', 'no variable tap'),
    ('GateMoves', 'Picture:', 'Leaf:', 'Gate.json:3', 'lacks, at Leaf'),
    ('GateMoves', '"SendEvent"', '"SendEvnt"', 'Gate.json:3', 'no method "SendEvnt"'),
    ('Lemon', '"travels"', '"colour": 3, "travels"', 'Lemon.json:1', 'no colour'),
    ('Lemon', '}]}', '', 'Lemon.json', 'line'),
    ('Hall', '"name": "Lime"', '"name": "Lime", "set": {"ZDShareItem.shareInformations": {"originGame": "Hut"}}',
     'Hall.json:4', 'must be "House"'),
    ('Hall', '"name": "Lime"', '"name": "Lime", "set": {"ZDShareItem.shareInformations": {"objectID": 7}}',
     'Hall.json:4', "must be the object's identifier"),
    ('Hall', '{"blueprint": "Lemon"', '{"id": "#Sour", "blueprint": "Lemon"', 'Hall.json:4', 'that of Hall/Saved/Lemon'),
    ('Lemon', '"travels"', '"id": "#Sour", "travels"', 'Lemon.json:1', 'that of Hall/Saved/Lemon'),
    ('Hall', '"targetPoint": "Hall/Saved/Gate"', '"targetPoint": "Hall/Fixed/Sign"', 'Hall.json:6', 'Sign is not saved'),
    ('Hall', '"Hall/Fixed/Hatch"', '"Hall/Saved/Key"', 'Hall.json:18', 'a load replaces it'),
    ('Hall', '"id": "#Coin"', '"travels": true', 'Hall.json:6', 'Coin travels without Gate'),
    ('Hall', '{"blueprint": "Gate", "set"', '{"blueprint": "Gate"}, {"blueprint": "Lemon", "name": "Bell", "components": [{"type": "ZDClickableObject"}], "set"',
     'Hall.json:7', 'Bell travels without Gate'),
    ('Hall', '{"type": "ZDSocket"', '{"type": "PolygonCollider", "paths": [[[0, 0], [1, 0], [0, 1]], [[2, 0], [3, 0], [2, 1]]]}, {"type": "ZDSocket"',
     'Hall.json:11', 'only the first outline'),
    ('Hall', '{"name": "Pointer"', '{"name": "Ledge", "components": [{"type": "SortingGroup", "sortingLayer": 1}, {"type": "ZDPlacementCollider"},'
     ' {"type": "EdgeCollider", "points": [[0, 0], [2, 0]]}]}, {"blueprint": "Tapped", "name": "Bell", "order": 0}, {"name": "Pointer"',
     'Hall.json:18', 'Bell shares its order with Ledge'),
    # A crown's picture begins above its pivot, and it lies on that edge.
    ('Hall', '{"blueprint": "Gate", "set"', '{"name": "Ledge", "components": [{"type": "ZDPlacementCollider"}, {"type": "EdgeCollider", "points": [[0, 0], [2, 0]]}],'
     ' "children": [{"blueprint": "Carried", "name": "Crown", "picture": "hat-crown", "position": [1, 0.1]}]}, {"blueprint": "Gate", "set"',
     'Hall.json:7', 'Crown begins 0.23 above Ledge'),
    ('Hall', '"name": "Lime"', '"name": "Lime", "scale": [2, 2]', 'Hall.json:4', 'it loses this size'),
    ('Hall', 'BookMuseumStanding', 'MuseumBook', 'Hall.json:20', 'ZDEMuseumPen looks for "BookMuseumStanding"'),
    ('Hall', '{"name": "Pointer"', '{"blueprint": "Tapped", "name": "Bell", "sound": "pick", "set": {"ZDClickableObject.pointerDownSoundvolume": 0}}, {"name": "Pointer"',
     'Hall.json:18', 'its pointerDownSoundvolume is 0'),
    ('Hall', '"name": "Lime"', '"name": "Lime", "set": {"ZDDraggableObject.pointerDown": {"volume": 0}}', 'Hall.json:4', 'its volume is 0'),
    ('Hall', '{"name": "Pointer"', '{"name": "Hum", "components": [{"type": "AudioSource", "clip": "pick", "loop": true}]}, {"name": "Pointer"',
     'Hall.json:18', 'nothing starts this loop'),
    ('Hall', '{"name": "Pointer"', '{"name": "Note", "components": [{"type": "UIRectangle"}, {"type": "Picture", "sprite": "popup-frame"}]}, {"name": "Pointer"',
     'Hall.json:18', 'the back key does not close this panel'),
    ('Hall', '{"name": "Pointer"', '{"name": "Nook", "components": [{"type": "BoxCollider", "size": [2, 2]}, {"type": "ZDSocket", "socketTag": ["Food\\\\Plate"]}]},'
     ' {"name": "Lid", "children": [{"name": "Barrier", "components": [{"type": "SortingGroup", "sortingOrder": 9},'
     ' {"type": "BoxCollider", "size": [2, 1.9]}, {"type": "ZDHovering", "hoverTag": ["Miscs\\\\Barrier"]}, {"type": "ShutDoor"}]}]}, {"name": "Pointer"',
     'Hall.json:18', 'Nook reaches beyond Hall/Fixed/Lid/Barrier'),
    ('DoorMoves', '"open1"', '"opened"', 'Hall.json:21', 'ZDEDoor needs "open1" in DoorMoves'),
]


def complaints(program, built, content, change=None):
    with tempfile.TemporaryDirectory(prefix='mistakes-') as folder:
        shutil.copytree(os.path.join(os.path.dirname(__file__), 'house'), folder, dirs_exist_ok=True)
        for base in BASES:
            shutil.copy(os.path.join(content, base), folder)
        if change:
            name, right, wrong = change
            with open(os.path.join(folder, name + '.json'), 'r+') as file:
                text = file.read()
                assert right in text, change
                file.seek(0)
                file.truncate()
                file.write(text.replace(right, wrong))
        run = subprocess.run([program, '--check', '--content', folder, '--content', built], capture_output=True, text=True)
    lines = [line for line in run.stderr.splitlines() if line.startswith(('error', 'warning', 'exception'))]
    assert run.returncode == bool(lines), run.stderr
    return lines


def main():
    def failure(case):
        lines = complaints(*sys.argv[1:], case[:3])
        if len(lines) != 1 or '/' + case[3] not in lines[0] or case[4] not in lines[0]:
            return f'{case}:\n    ' + ('\n    '.join(lines) or 'silence')

    with ThreadPoolExecutor(3) as together:
        failures = complaints(*sys.argv[1:]) or list(filter(None, together.map(failure, CASES)))
    sys.exit('\n'.join(failures) or None)


if __name__ == '__main__':
    main()
