#!/usr/bin/env python3
"""The banners, their screens, the parental gates and the content service in the shipped game: promotion.py GAME STORY [--pictures FOLDER]

  year      the gate that asks for a year of birth, on the way to the privacy policy
  sums      a gate that asks for a sum, in its place
  taps      ten minutes of random taps on each gate, quick and slow ones
  served    the shipped folder from a web server: first and second start, and without a network
  hostile   the server means no good: with a full cache, with an empty one, and in single files
  large     its pictures are far too large
  busy      the server has no time for one request
  killed    a kill in the middle of a download
  title     the title's banners, the page of all games and the wide banner, and what they report
  carousel  the carousel in the rooms, and where nothing is promoted
  looks     with --pictures: the banners, their screens and the gate on two displays, in four languages
"""
import glob
import http.server
import json
import os
import random
import sys
import tempfile
import threading

sys.path.insert(0, os.path.dirname(os.path.dirname(os.path.abspath(__file__))))
from hostile import HEAD, KINDS, Hostile, Strain, large_picture
from run import Failed
from story import WANTED, Player, demand, tell

POLICY = 'Privacy/Policy.html'
CONFIGURATION = '/CrossPromo/Configuration.json'


class Phone(Player):
    def __init__(self, root, server=None, stage=None, **device):
        options = ['--stage', stage] if stage else []
        if server:  # as README.md says
            options += ['--more-content', tempfile.mkdtemp(dir=root)]
            with open(os.path.join(options[-1], 'ContentService.json'), 'w') as file:
                json.dump({'type': 'ScriptableWebFileClient', '_configFileUrl': f'http://127.0.0.1:{server.server_port}/index.json'}, file)
        super().__init__(root, '--skip-splash', *options, **{'date': '2026-05-01 12:00', **device})

    def tap(self, *things):
        for thing in things:
            self.press(thing, 2, 2)

    def open_page(self):
        self.do('settle', 'step 160')
        self.tap('GrownUpsButton')
        self.do('step 30')

    def open_policy(self):
        if not self.do('get PrivacyPage')['active']:
            self.tap('PolicyButton')

    def ask_for_policy(self):
        self.open_policy()
        self.tap('PrivacyButton')
        self.do('step 20')

    def gates(self):
        return sum(found['path'].endswith('Gate(Clone)') for found in self.do('find Gate(Clone)'))

    def keys(self, digits):
        self.tap(*(f'Board/Key{digit}' for digit in str(digits)))

    def shown(self):
        """The banners that are on the screen."""
        parts = {'corner': 'CornerBanner(Clone)/Shown', 'vertical': 'VerticalBanner(Clone)/Panel', 'carousel': 'CarouselBanner(Clone)/Shown'}
        return [name for name, path in parts.items() if self.active(path)]

    def await_banners(self):
        for _ in range(100):
            self.do('settle', 'step 3')
            if self.shown() == ['corner', 'vertical']:
                return
        raise Failed(f'the title has only these banners: {self.shown()}')

    def active(self, ending):
        return [found for found in self.do(f'find {ending}') if found['active'] and found['path'].endswith(ending)]

    def tap_one(self, ending, index):
        x, y, width, height = self.active(ending)[index]['screen']
        self.swipe(x + width / 2, y + height / 2, 0, 0)

    def swipe(self, x, y, right, up):
        end = f'{x + right} {y + up}'
        self.do(f'touch 0 down {x} {y}', 'step 2', f'touch 0 move {end}', 'step 2', f'touch 0 up {end}', 'step 2')

    def pass_gate(self):
        self.do('step 20')
        self.type_year()
        self.do('step 70')

    def reported(self, event):
        """The parameters of each such event that analytics got."""
        with open(glob.glob(f'{self.root}/**/analytics.jsonl', recursive=True)[0]) as file:
            return [list(line['parameters'].values()) for line in map(json.loads, file) if line['event'] == event]

    def year(self):
        return ''.join(self.do(f'get Digit{n}/Face Label text') for n in (1, 2, 3, 4))


class Server(http.server.ThreadingHTTPServer):
    """Python's own web server on the built folder. It stops half-way through the file named by `stalls`, and has no time for
    the first request of each that is `busy`. What is `changed` has another version than usual."""

    def __init__(self, stalls=None, busy=(), changed=()):
        server, self.asked, self.over, busy = self, [], threading.Event(), set(busy)
        self.folder = os.path.join(os.path.dirname(WANTED.game), 'content', 'Service')

        class Handler(http.server.SimpleHTTPRequestHandler):
            def log_request(self, *_):
                server.asked.append(self.path)

            def do_GET(self):
                if self.path not in busy:
                    return super().do_GET()
                busy.remove(self.path)
                self.send_response(503)
                self.send_header('Content-Length', '0')
                self.end_headers()

            def copyfile(self, source, target):
                body = source.read()
                if self.path == '/index.json':
                    for file in json.loads(body)['FileInfos']:
                        if '/' + file['Key'] in changed:
                            body = body.replace(file['Hash'].encode(), b'f' * len(file['Hash']))
                target.write(body[:len(body) // 2] if self.path == stalls else body)
                if self.path == stalls:
                    server.over.wait()

        super().__init__(('127.0.0.1', 0), lambda *arguments: Handler(*arguments, directory=self.folder))
        threading.Thread(target=self.serve_forever, daemon=True).start()

    def take(self):
        asked, self.asked = sorted(self.asked), []
        return asked


def cached(root):
    return [path for path in glob.glob(f'{root}/games/*/files/WebFileClient/CacheFilesV2/*') if 'CacheFile.json' not in path]


def year(root):
    phone = Phone(root)
    phone.open_page()
    phone.open_policy()
    with open(os.path.join(os.path.dirname(__file__), '../../../content', POLICY)) as page:
        told = page.read()
    paragraphs = [f'<p>{text}</p>' for text in phone.do('get PrivacyPage/Words Label text').split('\n\n')]
    demand([text for text in paragraphs if text not in told], [], 'the page in the browser says the same')
    phone.ask_for_policy()
    phone.tap('Board/Erase')
    phone.keys(198)
    phone.tap('Board/Erase', 'Language/Previous')  # the second lies under the gate
    demand((phone.year(), phone.gates(), phone.do('get Language/Name Label text')), ('19__', 1, 'English'), 'after erasing a digit')
    phone.tap('Board/Erase', 'Board/Erase')
    asks = lambda: phone.do('get Board/Question UserInterfaceTranslator _key')
    for typed, question in (2009, 'gate_year'), (2008, 'gate_again'):
        phone.keys(typed)
        phone.do('step 26')
        demand((phone.year(), phone.gates(), asks()), ('____', 1, question), f'after {typed}')
    phone.type_year(2008)
    demand((phone.gates(), phone.said(POLICY)), (0, 1), 'after 2008 once more')
    phone.ask_for_policy()
    phone.keys(1980)
    phone.do('back', 'step 4')  # nothing is remembered
    phone.ask_for_policy()
    phone.type_year(1980)
    phone.keys(1980)
    phone.do('step 18')
    phone.tap('Board/Key0')  # whoever goes on tapping is no grown-up
    phone.do('step 60')
    demand((phone.gates(), phone.said(POLICY), asks()), (1, 0, 'gate_year'), 'disturbed')
    phone.type_year()
    demand((phone.gates(), phone.said(POLICY)), (0, 1), 'undisturbed')

    phone.ask_for_policy()
    phone.keys(198)
    phone.tap('Board/Close')
    phone.keys(0)
    phone.do('step 60')
    demand((phone.gates(), phone.said(POLICY)), (0, 0), 'closed')
    phone.ask_for_policy()
    phone.do('back', 'step 4')
    demand((phone.gates(), phone.said(POLICY), phone.do('get GrownUpsPage')['active']), (0, 0, True), 'after the back key')

    phone.ask_for_policy()
    phone.do('pause', 'resume', 'settle', 'scene GemCraftingScene', 'step 60', 'back', 'step 4')
    demand((phone.gates(), phone.do('scene')['scene']), (0, 'GemCraftingScene'), 'a gate that outlived its scene')
    phone.do('call Menus/Popups/GrownUpsPage UIPopup Show', 'step 30')
    phone.ask_for_policy()
    demand((phone.gates(), phone.do('problems')), (1, []), 'in a scene without promotion')
    phone.quit()


def sums(root):
    phone = Phone(root, stage='gates')
    phone.open_page()
    for forgiven, mistakes, opened in (0, 0, 1), (0, 1, 0), (1, 1, 1), (1, 2, 0):
        phone.ask_for_policy()
        phone.do(f'set SumGate(Clone) ParentalGate allowedMistakes {forgiven}')
        answer = sum(int(phone.do(f'get Board/{number} Label text')) for number in ('First', 'Second'))
        phone.keys('1' * mistakes)
        if opened:
            demand(phone.do('get Board/Key1 Picture color')[1] < 1, mistakes > 0, 'the wrong key is red')
            phone.keys(answer)
        demand((phone.gates(), phone.said(POLICY)), (0, opened), f'after {mistakes} mistakes of which {forgiven} are forgiven')
    phone.ask_for_policy()
    phone.tap('Board/Close')
    demand((phone.gates(), phone.said(POLICY), phone.do('problems')), (0, 0, []), 'closed')
    phone.quit()


def taps(root):
    chance = random.Random(WANTED.seed)
    for platform, way, apart in (('Android', 'MainMenu/Fixed/Sibling', (6, 72)), ('iOS', 'PrivacyButton', (60, 480)), ('Android', 'ResetButton', (54, 84))):
        phone = Phone(tempfile.mkdtemp(dir=root), platform=platform)
        phone.open_page()
        if 'MainMenu' in way:
            phone.do('back', 'step 20')
        if way == 'PrivacyButton':
            phone.open_policy()
        phone.press(way, frames=130, wait=60)
        keys = [box for name in ('Key', 'Erase') for found in phone.do(f'find Board/{name}') if (box := found['screen'])]
        rest = 36000
        while rest > 0 and phone.gates():
            x, y, width, height = chance.choice(keys)
            at, pause = f'{x + width / 2} {y + height / 2}', chance.randint(*apart)
            phone.do(f'touch 0 down {at}', 'step 3', f'touch 0 up {at}', f'step {pause}')
            rest -= pause
        demand(phone.gates(), 1, f'{way} on {platform}, {rest // 60} s before the end')
        phone.quit()


def served(root):
    server = Server()
    files = ['/CrossPromo/BundleIdentifierShortner.json', CONFIGURATION, '/Translations/Default.json']
    phone = Phone(root, server, network='none')
    phone.do('settle', 'step 130')
    demand((phone.said('Internet not reachable!') >= 4, server.take(), phone.shown()), (True, [], []), 'offline with nothing')
    phone.do('set Device Device network "local"', 'step 121')
    phone.await_banners()
    phone.do('log', 'step 130')
    asked = server.take()
    demand((set(files[:2]) < set(asked), asked, phone.said('Internet not reachable')), (True, sorted(set(asked)), 0), 'once the network is there')
    phone.quit()

    for network, asked in ('local', [files[2], '/index.json']), ('local', ['/index.json']), ('none', []):
        phone = Phone(root, server, network=network)
        phone.await_banners()
        phone.do('pause')  # sooner than the cache would save by itself
        demand((server.take(), phone.do('problems')), (asked, []), f'a start with the network {network}')
        phone.quit()


def hostile(root):
    honest = Server()

    def look(folder, server, limit, calm=None):
        """The frames until the title has its banners, and those that were slow."""
        phone = Phone(folder, server)
        strain = Strain(phone)
        taken = strain.until(lambda: phone.shown() == ['corner', 'vertical'], limit)
        strain.step(200)
        phone.kill()
        if strain.megabytes > 450 or calm is not None and strain.slow > calm + 3:
            raise Failed(f'{strain.megabytes:.0f} MB, {strain.slow} slow frames')
        return taken, strain.slow

    full = tempfile.mkdtemp(dir=root)
    look(full, honest, 1500)
    usual, calm = look(full, honest, 1500)
    late = []
    for kind in KINDS:
        server = Hostile(lambda _: kind)
        sick = Hostile(lambda path: kind if path.endswith(('Icons/bunny-bakery.png', 'Icons/coral-cove.png')) else None, honest.server_port)
        look(tempfile.mkdtemp(dir=root), server, 300, calm)
        for what, folder, from_where in ('everything', full, server), ('two pictures', tempfile.mkdtemp(dir=root), sick):
            taken = look(folder, from_where, 800, calm)[0]
            if taken > usual + 300:
                late.append(f'{kind}, {what}: {taken} frames instead of {usual}')
    demand(late, [], 'banners that come late')


def large(root):
    honest, slow = Server(), []
    for side in 300, 2048, 4096:
        answer = lambda path: [(HEAD + b'\r\n' + large_picture(side), 0)]
        phone = Phone(tempfile.mkdtemp(dir=root), Hostile(lambda path: answer if path.endswith('.png') else None, honest.server_port))
        strain = Strain(phone)
        strain.until(lambda: phone.shown() == ['corner', 'vertical'])
        strain.step(100)
        phone.tap('TowerTop(Clone)')
        strain.step(400)
        phone.do('back', 'step 10', 'room Living 0.5', 'step 60')
        x, y, width, height = phone.active('Slide/Tile')[0]['screen']
        at = f'{x + width / 2} {y + height / 2}'
        phone.do(f'touch 0 down {at}', 'step 3', f'touch 0 up {at}')
        strain.step(60)
        demand((len(phone.active('/Card')), phone.do('problems')), (5, []), 'the pages of the carousel')
        phone.kill()
        slow.append(strain.slow)
        if strain.megabytes > 450 or strain.slow > slow[0] + 3:
            raise Failed(f'{side} pixels: {strain.megabytes:.0f} MB, slow frames {slow}')


def busy(root):
    """One failed download costs only itself, and is tried again."""
    texts = '/Translations/Default.json'

    def has_headings(phone, frames):
        phone.await_banners()
        phone.do('step 90')  # the tower has come in
        phone.tap('TowerTop(Clone)')
        phone.do(f'step {frames}')
        headings = [phone.do(f'get Heading/Title#{n} Label text') for n in range(1, 1 + len(phone.active('Heading/Title')))]
        return len(headings) > 1 and all(headings)

    server = Server(busy=[CONFIGURATION, texts])
    phone = Phone(root, server)
    phone.do('settle', 'step 600')
    demand((phone.shown(), server.take().count(CONFIGURATION)), ([], 1), 'the first answer')
    phone.do('step 240')
    demand(has_headings(phone, 800), True, 'the headings of the page')
    phone.quit()

    server = Server(busy=[CONFIGURATION, texts], changed=[CONFIGURATION, texts])
    for _ in range(2):
        phone = Phone(root, server)
        demand((has_headings(phone, 130), CONFIGURATION in server.take()), (True, True), 'what is cached is shown, and asked for again')
        phone.quit()

    # Without the index the page opens from the cache. Its headings come with the next answer.
    phone = Phone(root, Server(busy=['/index.json']))
    demand(has_headings(phone, 1300), True, 'the headings after a failed index')
    phone.quit()


def killed(root):
    server = Server(stalls=CONFIGURATION)
    whole = os.path.getsize(server.folder + CONFIGURATION)
    phone = Phone(root, server)
    for _ in range(100):
        phone.do('step 5')
        if whole // 2 in map(os.path.getsize, cached(root)):
            break
    phone.do('step 80')  # the index is saved meanwhile
    demand(whole // 2 in map(os.path.getsize, cached(root)), True, 'half a file on the disk')
    phone.process.kill()
    phone.process.wait()
    server.over.set()

    server = Server()
    phone = Phone(root, server)
    phone.await_banners()
    asked = server.take()
    games = [path for path in asked if path.startswith(('/CrossPromo/Games/', '/CrossPromo/Icons/'))]
    demand(([path for path in asked if path not in games], phone.do('problems')), ([CONFIGURATION, '/index.json'], []), 'the next start')
    sizes = list(map(os.path.getsize, cached(root)))
    demand((len(sizes) - len(games), whole in sizes), (3, True), 'the cache')
    phone.quit()


def title(root):
    phone = Phone(root, packages=['com.example.pandapaints'])
    phone.do('settle', 'step 160')
    demand((phone.shown(), len(phone.active('TowerGame(Clone)'))), (['corner', 'vertical'], 2), 'the title, with one game installed')
    phone.tap_one('Slide/Tile', 0)
    phone.do('step 20', 'back', 'step 4')
    phone.tap_one('TowerGame(Clone)', 1)
    phone.pass_gate()
    demand(phone.reported('click'), [['com.example.tinytractor', 'verticalbanner.element', -1]], 'only the tap whose gate was passed')

    phone.tap('TowerTop(Clone)')
    phone.do('step 130')
    phone.tap('FeaturedGames(Clone)')
    phone.pass_gate()
    phone.swipe(240, 40, 0, 200)
    phone.do('step 40')
    phone.tap_one('GameCell(Clone)', 4)
    phone.do('step 20', 'back', 'step 4')
    demand((phone.gates(), len(phone.active('PromotionScreen(Clone)'))), (0, 1), 'the back key takes the gate first')
    phone.tap_one('GameCell(Clone)', 4)
    phone.pass_gate()
    phone.do('back', 'step 4')
    demand((phone.active('PromotionScreen(Clone)'), [click[:2] for click in phone.reported('click')[1:]]),
           ([], [['com.example.sealcircus', 'promotionscreen.header'], ['com.example.tinytractor', 'promotionscreen.gridelement']]), 'the page')
    seen = [games.count(':') for games, place in phone.reported('impression') if place == 'promotionscreen.gridelement']
    demand((seen[0], sum(seen)), (8, 23), 'cells reported before the page was scrolled, and in all')

    phone.open_page()
    phone.tap('WideBanner/Strip')
    phone.pass_gate()
    demand(phone.reported('click')[-1][:2], ['com.example.coralcove', 'horizontalbanner'], 'the wide banner')
    phone.do('back', 'step 4')
    phone.tap('MainMenu/Play')
    phone.do('step 60')
    demand((phone.shown(), phone.reported('crosspromo_state'), phone.do('problems')),
           (['carousel'], [['is_shown', 'is_shown', 'internet_is_working']], []), 'after the play button')
    phone.quit()


def carousel(root):
    phone = Phone(root)

    def page():
        phone.do('step 70')
        dots = [dot['active'] for dot in phone.do('find CarouselDot(Clone)/Lit')]
        x, _, width, _ = phone.active('/Card')[dots.index(True)]['screen']
        demand((sum(dots), abs(x + width / 2 - 240) < 4), (1, True), 'one page rests in the middle')
        return dots.index(True), [phone.do(f'get Inside/{arrow} Button interactable') for arrow in ('Previous', 'Next')]

    phone.do('settle', 'step 10', 'room Living 0.5', 'step 60')
    phone.tap_one('Slide/Tile', 0)
    demand((page(), phone.gates(), phone.shown()), ((0, [False, True]), 0, []), 'opened at the game that was shown')
    phone.tap('Inside/Next', 'Inside/Next')
    demand(page(), (2, [True, True]), 'two quick taps')
    for way, index in (-100, 2), (-170, 3), (170, 2):
        phone.swipe(240 - way / 2, 140, way, 0)
        demand(page()[0], index, f'a swipe of {way}')
    phone.tap_one('CarouselDot(Clone)', 4)
    demand(page(), (4, [True, False]), 'the last dot')
    game = phone.active('/Card')[4]['path'].split('/')[-2]
    phone.tap_one('/Card', 4)
    phone.pass_gate()
    seen = sum(games.count(':') for games, place in phone.reported('impression') if place == 'carouselscreenelement')
    demand((phone.reported('click'), seen), ([[game, 'carouselscreenelement', -1]], 5), 'a click, and each page once')
    phone.do('back', 'step 60')
    phone.tap_one('Slide/Tile', 0)
    demand(page()[0], 1, 'opened again at the next game')

    phone.do('scene 1_Castle', 'settle', 'step 60')
    demand((phone.active('CarouselScreen(Clone)'), phone.shown()), ([], []), 'in another location, before its play button')
    phone.do('step 140')
    demand(phone.shown(), ['corner', 'vertical'], 'after it')
    for commands, shown in (['pause'], []), (['resume', 'settle'], ['corner', 'vertical']), (['scene Home', 'settle', 'room Aquarium 0.5'], []):
        phone.do(*commands, 'step 30')
        demand(phone.shown(), shown, f'after {commands}')
    demand(phone.do('problems'), [], 'problems')
    phone.quit()


def looks(root):
    for language, size in ('English', (1920, 1080)), ('German', (1440, 1080)), ('Arabic', (1920, 1080)), ('Japanese', (1440, 1080)):
        phone = Phone(tempfile.mkdtemp(dir=root), screen=size, safeArea=(0, 0, *size), language=language, packages=['com.example.owlschool'])
        phone.do('settle', 'step 10', 'room Living 0.5', 'step 60', f'screenshot {WANTED.pictures}/room-{language}.png')
        phone.tap_one('Slide/Tile', 0)
        phone.do('step 60', f'screenshot {WANTED.pictures}/carousel-{language}.png', 'back', 'step 4', 'room MainMenu 0.5', 'step 120')
        phone.do(f'screenshot {WANTED.pictures}/title-{language}.png')
        phone.tap('TowerTop(Clone)')
        phone.do('step 130', f'screenshot {WANTED.pictures}/page-{language}.png')
        phone.swipe(size[0] / 2, 80, 0, 880)
        phone.do(f'screenshot {WANTED.pictures}/page-scrolled-{language}.png', 'back', 'step 4')
        phone.open_page()
        phone.do(f'screenshot {WANTED.pictures}/grown-ups-{language}.png')
        phone.ask_for_policy()
        phone.keys(19)
        phone.do('step 10', f'screenshot {WANTED.pictures}/gate-{language}.png', 'back', 'step 4')
        phone.quit()


if __name__ == '__main__':
    tell(year, sums, taps, served, hostile, large, busy, killed, title, carousel, looks)
