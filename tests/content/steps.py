#!/usr/bin/env python3
"""steps.py BUILD: the content build does what a change asks for and no more, on a small content of its own."""
import json
import shutil
import subprocess
import sys
import tempfile
import unittest
from array import array
from pathlib import Path

from builder import drawing, start_builder, write

BUILD = sys.argv.pop(1)
RED, BLUE = '<circle cx="20" cy="20" r="9" fill="red"/>', '<circle cx="20" cy="20" r="9" fill="blue"/>'
BEEP = [{'synth': '0.1 sine 440'}]


def symbols(dot, more=''):
    return drawing(f'<symbol id="face"><use href="#dot"/></symbol><symbol id="dot">{dot}</symbol>{more}')


CONTENT = {
    'content/scenes.json': ['Home'],
    'content/symbols.svg': symbols(RED),
    'content/home/kitchen/pan.svg': drawing(RED),
    'content/home/kitchen/pot.svg': drawing(RED),
    'content/home/kitchen/sounds.json': {'sizzle': BEEP, 'boil': [{'synth': '0.1 sine 220'}]},
    'content/home/kitchen/texts.json': {'hot': {'English': 'Hot!', 'German': 'Heiß!'}},
    'content/home/attic/doll.svg': drawing('<use href="#face"/>'),
    'content/home/attic/texts.json': {'dust': {'English': 'Dust'}},
    'stages/trial/Trial.json': [],
    'stages/trial/pan.svg': drawing(BLUE),
}
EVERYTHING = ['page home.attic', 'page home.kitchen', 'page stages.trial', 'sound boil', 'sound sizzle', 'the pack']


class Steps(unittest.TestCase):
    def setUp(self):
        self.root = Path(self.enterContext(tempfile.TemporaryDirectory(prefix='content-')))
        self.tree = self.root / 'tree'
        write(self.tree, CONTENT)

    def start(self, tree):
        return start_builder(BUILD, tree / 'content', tree / 'stages', tree / 'build', self.root / 'cache')

    def finish(self, builder):
        """The steps that ran."""
        output, mistakes = builder.communicate()
        self.assertEqual((builder.returncode, mistakes), (0, ''))
        return sorted(line.removeprefix('Made ') for line in output.splitlines())

    def build(self):
        return self.finish(self.start(self.tree))

    def built(self, name):
        return json.loads((self.tree / 'build' / name).read_text())

    def files(self, tree):
        return {path.relative_to(tree): path.read_bytes() for path in (tree / 'build').rglob('*') if path.is_file()}

    def test_a_change_runs_only_the_steps_that_it_touches(self):
        self.assertEqual(self.build(), EVERYTHING)
        for change, steps in [
            ({}, []),
            ({'content/home/kitchen/pot.svg': drawing(BLUE)}, ['page home.kitchen']),
            ({'content/home/kitchen/sounds.json': {'sizzle': BEEP, 'boil': [{'synth': '0.2 sine 220'}]}}, ['sound boil']),
            ({'content/symbols.svg': symbols(RED, '<symbol id="unused"/>')}, []),
            ({'content/symbols.svg': symbols(BLUE)}, ['page home.attic']),
            ({'content/home/attic/Doll.json': {'name': 'Doll'}}, []),
        ]:
            write(self.tree, change)
            self.assertEqual(self.build(), steps, change)

    def test_what_is_bitten_off_leaves_the_rest_around_its_pivot(self):
        bitten = {'icon': 'cookie', 'size': [1, 1], 'clip': 'M0 0H50V128H0z'}
        write(self.tree, {'content/home/kitchen/icons.json': {'rest': bitten}})
        self.build()
        rest = self.built('content/pictures/sprites.json')['rest']
        self.assertLess(rest['rectangle'][2], 54)
        self.assertEqual(rest['pivot'][0], rest['rectangle'][2] / 2)

    def test_going_back_and_deleting_leave_nothing_behind(self):
        self.build()
        before = self.files(self.tree)
        write(self.tree, {'content/home/kitchen/pot.svg': drawing(BLUE), 'content/shed/rake.svg': drawing(RED)})
        self.build()
        self.assertNotEqual(self.files(self.tree), before)
        write(self.tree, CONTENT)
        shutil.rmtree(self.tree / 'content/shed')
        self.assertEqual(self.build(), [])
        self.assertEqual(self.files(self.tree), before)

    def test_work_trees_share_the_work_even_at_the_same_moment(self):
        trees = [shutil.copytree(self.tree, self.root / f'tree{number}') for number in range(8)]
        builders = [self.start(tree) for tree in trees]
        self.assertEqual(sorted(step for builder in builders for step in self.finish(builder)), EVERYTHING)
        self.assertEqual(self.build(), [])
        for tree in trees:
            self.assertEqual(self.files(tree), self.files(self.tree))

    def test_the_nearest_symbol_is_drawn(self):
        write(self.tree, {'content/shed/symbols.svg': drawing(f'<symbol id="dot">{BLUE}</symbol>'),
                          'content/shed/scarecrow.svg': drawing('<use href="#face"/>'),
                          'content/shed/berry.svg': drawing(BLUE)})
        self.build()
        looks = {name: sprite['hash'] for name, sprite in self.built('content/pictures/sprites.json').items()}
        self.assertEqual((looks['doll'], looks['scarecrow']), (looks['pan'], looks['berry']))
        self.assertNotEqual(looks['pan'], looks['berry'])

    def test_pictures_know_where_they_hide_what_lies_behind(self):
        write(self.tree, {'content/shed/corner.svg': drawing('<path d="M0 40V0H10V30H40V40Z"/>'),
                          'content/shed/shade.svg': drawing('<path d="M0 0H40V40H0Z" opacity="0.5"/>')})
        self.build()
        table = self.built('content/pictures/sprites.json')
        self.assertEqual(table['corner']['opaque'], 'ffff' * 4 + '000f' * 12)
        self.assertEqual((table['shade']['opaque'], table['shade']['shown']), ('0000' * 16, 'ffff' * 16))

    def test_tables_are_gathered_and_a_stage_stays_out_of_the_game(self):
        self.build()
        self.assertEqual([entry['key'] for entry in self.built('content/Languages/English.json')['entrys']], ['dust', 'hot'])
        self.assertEqual(self.built('content/Languages/German.json')['entrys'], [{'key': 'hot', 'data': 'Heiß!'}])
        game, stage = self.built('content/pictures/sprites.json'), self.built('stages/trial/pictures/sprites.json')
        self.assertEqual([game['pan']['texture'], stage['pan']['texture']], ['home.kitchen', 'stages.trial'])
        self.assertEqual(stage['pot'], game['pot'])
        self.assertEqual(self.built('stages/trial/scenes.json'), ['Home', 'Trial'])

    def test_sounds_are_equally_loud_and_loops_do_not_click(self):
        hum = '0.5025 sine 500'     # ends at its peak, a quarter of a wave after its beginning
        write(self.tree, {'content/shed/sounds.json': {
            'near': [{'synth': hum}], 'far': [{'synth': hum, 'effects': 'gain -40'}], 'hum-loop': [{'synth': hum}]}})
        self.build()
        near, far, loop = (array('h', subprocess.run(
            ['sox', self.tree / f'build/content/sounds/{name}.ogg', '-t', 's16', '-'],
            stdout=subprocess.PIPE, check=True).stdout) for name in ('near', 'far', 'hum-loop'))
        self.assertAlmostEqual(max(near) / max(far), 1, delta=0.05)
        self.assertLess(abs(loop[0] - loop[-1]), max(loop) / 10)

    def test_a_mistake_is_one_line_with_its_file_every_time(self):
        for name, content, told in [
            ('pan.svg', drawing(RED), 'another picture has this name'),
            ('icons.json', '{"cat": {"icon": "cat", "size": [1, 1]}, "cat": {"icon": "cat", "size": [2, 2]}}', 'another picture'),
            ('icons.json', {'cat': {'icon': 'kat', 'size': [1, 1]}}, 'the icon set has no "kat"'),
            ('sounds.json', {'sizzle': BEEP}, 'another sound has this name'),
            ('sounds.json', {'thud': [{'sample': 'none'}]}, 'no sample "none"'),
            ('sounds.json', {'thud': [{'synth': '0.2 sine 440', 'effects': 'gain 20'}]}, 'it clips'),
            ('sounds.json', {'thud': [{'synth': '0.2 sine 15'}]}, 'too faint'),
            ('sounds.json', {'thud': [{'synth': '0.2 sine 440', 'effects': 'vol 0'}]}, 'it is silent'),
            ('texts.json', {'cold': {'German': 'Kalt'}}, 'no "English"'),
            ('rake.svg', drawing('<use href="#fase"/>'), '#fase'),
            ('rake.svg', drawing('\n<g>'), 'line 2'),
            ('rake.svg', drawing(RED, 5000), 'a side must have'),
        ]:
            write(self.tree, {f'content/shed/{name}': content})
            for attempt in range(2):           # a failure is not cached as a result
                builder = self.start(self.tree)
                lines = builder.communicate()[1].splitlines()
                self.assertEqual((builder.returncode, len(lines)), (1, 1), lines)
                self.assertIn(f'shed/{name}', lines[0])
                self.assertIn(told, lines[0])
            shutil.rmtree(self.tree / 'content/shed')


if __name__ == '__main__':
    unittest.main()
