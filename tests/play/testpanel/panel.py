#!/usr/bin/env python3
"""The testers' panel in the shipped game: panel.py GAME STORY

  dolls     a copy of every body group is dressed from every category, and the child's own stay as they are
  pets      the same for every kind of pet; a pet is fetched
  pages     ads, currencies, locks, the daily gifts and the joystick
  release   a release build has none of it
"""
import glob
import json
import os
import subprocess
import sys

sys.path.insert(0, os.path.dirname(os.path.dirname(os.path.abspath(__file__))))
from run import Failed
from story import WANTED, Player, demand, tell

SOURCE = os.path.abspath(os.path.join(os.path.dirname(__file__), '../../..'))
PERSON, ITEM = '___ AUTOTEST PERSON ___', '___ AUTOTEST ITEM ___'
LISTED = set()  # the names of all that the wardrobes have offered


def middle(box):
    x, y, width, height = box
    return x + width / 2, y + height / 2


def demand_untouched(before, after, what):
    """Only wearers, what they wear and hold, and wearables count: other things may move by themselves."""
    changed = [path for path, _ in set(before) ^ set(after) if 'AUTOTEST' in path or LISTED & set(path.split('/'))]
    worn = {path.split('/')[-2] for path, _ in before if LISTED & set(path.split('/'))}
    demand((changed, len([1 for path, _ in after if path.split('/')[-2] in worn])),
           ([], len([1 for path, _ in before if path.split('/')[-2] in worn])), what)


class Tester(Player):
    def __init__(self, root, **device):
        super().__init__(root, '--skip-splash', tester=True, **device)
        self.do('settle', 'step 10', 'room Kitchen 0.5', 'step 120')
        self.tap('TestTab')

    def tap(self, thing, wait=4):
        self.tap_box(self.do(f'get {thing}')['screen'], wait)

    def tap_box(self, box, wait=4):
        at = '%s %s' % middle(box)
        self.do(f'touch 0 down {at}', 'step 1', f'touch 0 up {at}', f'step {wait}')

    def ending(self, text, end=''):
        return [each['path'] for each in self.do(f'find {text}') if each['path'].endswith(end)]

    def things(self):
        """Everything that can be carried: on whom or what it is, and whether it is shown."""
        return sorted((each['path'], each['active']) for each in self.do('find /Look') if each['path'].endswith('/Look'))

    def said(self, text):
        return text in json.dumps(self.do('log'))

    def finish(self):
        demand(self.do('problems'), [], 'problems')
        self.quit()


def dress_everybody(tester, page, wardrobe, controller, sockets):
    """Each wearer gets the next item of each category. Answers the fields of the copies that were dressed."""
    dressed = []
    state = lambda: tester.do(f'get {page}/Wardrobe {wardrobe}')
    for category, socket in sockets.items():
        tester.tap(f'{page}/Categories/List/Rows/{category}')
        if not state()['items']:
            raise Failed(f'{category} lists nothing')
        wearers = tester.do(f'get {page}/Wardrobe/Controls/Wearer Dropdown options')
        LISTED.update(wearers, (path.split('/')[-1] for path in state()['items']))
        for _ in wearers:
            tester.tap(f'{page}/Wardrobe/Controls/NextWearer')
            tester.tap(f'{page}/Wardrobe/Items/NextItem')
            demand(tester.ending('AUTOTEST', PERSON), [PERSON], 'copies of a wearer')
            copy = tester.do(f'get "{PERSON}" {controller}')
            worn = [path for path in tester.ending('AUTOTEST', ITEM) if path.startswith(copy['socketData'][socket] + '/')]
            demand(len(worn), 1, f'{category} on {copy["bodyType"]}')
            dressed.append(copy)
        tester.tap(f'{page}/Wardrobe/Items/Back')
        demand(tester.ending('AUTOTEST'), [], 'copies after the page was left')
    return dressed


def dolls(root):
    tester = Tester(root)
    before = tester.things()
    tester.tap('DollWearTab')
    dressed = dress_everybody(tester, 'DollWearPage', 'AutoTest_Equipment2', 'ZDECharacterController', {
        'OUTFITS': 'outfit', 'OUTFITS2': 'outfit', 'SHOES': 'shoes', 'GLOVES': 'gloveLeft', 'WIGS': 'wig',
        'HATS': 'hat', 'MASKS': 'mask', 'GLASSES': 'glasses', 'NECKS': 'neck'})
    demand(len({(copy['bodyType'], copy['gender']) for copy in dressed}), 8, 'body groups')
    demand_untouched(before, tester.things(), "the child's things")

    # Filters, and a slideshow at full speed in which the app is put away.
    controls = 'DollWearPage/Wardrobe/Controls'
    tester.tap('DollWearPage/Categories/List/Rows/MASKS')
    tester.do(f'set {controls}/Filter Dropdown value 1')
    tester.tap(f'{controls}/First')
    listed = [tester.do(f'get {doll} ZDECharacterController') for doll in tester.do('get DollWearPage/Wardrobe AutoTest_Equipment2 characters')]
    demand({(doll['bodyType'], doll['gender']) for doll in listed}, {(1, 0), (2, 0), (3, 0)}, 'the males but for adults')
    tester.do(f'set {controls}/Speed Slider value 2', f'set {controls}/Show Dropdown value 1')
    tester.tap(f'{controls}/Play')
    shown = {tester.do('step 2', 'get DollWearPage/Wardrobe AutoTest_Equipment2 person') for _ in range(30)}
    demand(shown, set(range(len(listed))), 'wearers of the slideshow')
    tester.do('pause', 'resume', 'settle', 'step 10')
    demand(tester.ending('AUTOTEST', PERSON), [PERSON], 'copies after a pause')
    tester.finish()
    tester = Tester(root)
    demand_untouched(before, tester.things(), "the child's things on the next day")

    # The open wardrobe follows the tester to another place.
    tester.tap('DollWearTab')
    tester.tap('DollWearPage/Categories/List/Rows/HATS')
    tester.do('scene 1_Castle', 'settle', 'step 10')
    tester.tap(f'{controls}/NextWearer')
    tester.tap('DollWearPage/Wardrobe/Items/NextItem')
    tester.finish()


def pets(root):
    tester = Tester(root)
    before = tester.things()
    tester.tap('PetWearTab')
    sockets = {'OUTFITS': 'outfit', 'FEET': 'shoesFront', 'HATS': 'hat', 'COLLARS': 'neck', 'GLASSES': 'glasses'}
    dressed = dress_everybody(tester, 'PetWearPage', 'AutoTest_Wearables2', 'ZDEPetController', sockets)
    demand(len({copy['bodyType'] for copy in dressed}), 7, 'kinds of pet')
    for step in 'Categories/List/Rows/HATS', 'Wardrobe/Controls/Filter':
        tester.tap(f'PetWearPage/{step}')
    entries = [each['screen'] for each in tester.do('find PetWearPage/Wardrobe/Controls/Filter/List/') if each['active'] and each['path'].endswith('/Text')]
    tester.tap_box(entries[1])  # mannequins
    tester.tap('PetWearPage/Wardrobe/Items/Back')
    dress_everybody(tester, 'PetWearPage', 'AutoTest_Wearables2', 'ZDEPetMannequin', sockets)
    tester.tap('PetsTab')
    demand_untouched(before, tester.things(), "the child's things")

    name = tester.do('get Rows/Pet0/Text Label text')
    tester.tap('Rows/Pet0', 120)
    demand(tester.ending(name, '/' + name)[0].split('/')[:2], ['Kitchen', 'Saved'], 'where the fetched pet has landed')
    tester.finish()


def pages(root):
    tester = Tester(root)
    demand(tester.ending('MiniGames'), [], 'the page of the main edition in another')
    tester.tap('CurrencyTab')
    for button, amount in ('Hundred', 105), ('One', 106), ('Reset', 0), ('Thousand', 1000):
        tester.tap(f'HeartsRow/{button}')
        demand(tester.do('get Hearts CurrencyType _amount'), amount, 'hearts')

    tester.tap('AdsTab')
    demand([tester.do(f'get Rows/{unit}/Watch Button interactable') for unit in ('GatedRewardedAd', 'GatedInterstitialAd')], [True, False], 'ready ads')
    tester.tap('GatedRewardedAd/Watch', 310)
    demand((tester.said('rewarded True'), tester.do('room')['room']), (True, 'Kitchen'), 'after a film')

    # The first day's gift is given, taken back, and given again.
    tester.tap('GiftsTab')
    for _ in range(2):
        tester.tap('NextGift', 260)
        tester.tap('Panel/Collect', 300)
        demand((tester.do('get DayGiftCrown')['active'], tester.do('get GiftsPage/Day Label text')), (True, '2'), 'after a gift')
        tester.tap('ResetGifts')
        demand((tester.do('get DayGiftCrown')['active'], tester.do('get GiftsPage/Day Label text')), (False, '1'), 'after a reset')
    week = lambda part: [day for day in range(1, 8) if tester.do(f'get Panel/Days/{day}/{part}')['active']]
    for opened, ticks in (1, []), (2, [1]), (1, []):
        tester.tap('NextGift', 260)
        demand((week('Tick'), week('Prize'), len(week('Cover'))), (ticks, [*ticks, opened], 7 - opened), f'the popup on day {opened}')
        tester.tap('Panel/Collect', 300)
        if ticks:
            tester.tap('ResetGifts')

    tester.tap('ToolsTab')
    start = tester.do('room Kitchen 0', 'step 2', 'room')['camera'][0]
    x, y = middle(tester.do('get ToolsPage/Joystick')['screen'])
    tester.do(f'touch 0 down {x} {y}', 'step 1', f'touch 0 move {x + 60} {y}', 'step 40', f'touch 0 up {x + 60} {y}', 'step 1')
    demand(tester.do('room')['camera'][0] > start + 2, True, 'the joystick slides the room')
    tester.finish()

    with open(glob.glob(os.path.join(root, '**/analytics.jsonl'), recursive=True)[0]) as file:
        events = [json.loads(line) for line in file]
    demand(events[0], {'event': 'first_session', 'parameters': {}}, 'the first event of the analytics file')
    demand([event['parameters']['room_name'] for event in events if event['event'] == 'room_session'][-1], 'attic', 'the last stay')

    tester = Tester(root, app='com.tovrin.home')
    tester.tap('MiniGamesTab')
    tester.tap('KitTagRow/Unlock')
    demand((tester.do('get KitTag ObjectUniqueTag _isUnlocked'), tester.do('get KitTagRow/Unlock/Text Label text')), (True, 'Unlocked'), 'Kit')
    tester.quit()


def release(root):
    """Without building it: none of the panel's files is compiled, and no other file or built content names it."""
    subprocess.run(['cmake', '-S', SOURCE, '-B', root, '-G', 'Ninja', '-DCMAKE_BUILD_TYPE=Release'], check=True, capture_output=True)
    with open(os.path.join(root, 'compile_commands.json')) as file:
        commands = json.load(file)
    demand([each['file'] for each in commands if 'testpanel' in each['file'] or '-DDEVELOPMENT' in each['command']], [], 'compiled')
    built = os.path.join(os.path.dirname(WANTED.game), 'content')
    search = ['grep', '-rlIE', r'\bAutoTest|TestPanel|testpanel/', '--exclude=*.md', '--exclude-dir=testpanel']
    found = subprocess.run([*search, 'app', 'engine', 'game', 'content', built], cwd=SOURCE, capture_output=True, text=True)
    demand((found.stdout, found.stderr), ('', ''), 'files that name the panel')


if __name__ == '__main__':
    tell(dolls, pets, pages, release)
