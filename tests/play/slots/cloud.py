#!/usr/bin/env python3
"""Save slots through the real slot server, with a process for each device: cloud.py GAME STORY [--pictures FOLDER]

  devices    two devices share slots, and both change the same one
  troubles   the server is slow, fails and lies
  logins     no address, a wrong password, a certificate that nobody vouches for
  sizes      one slot on the server is damaged, another wants to grow without end, and others are too many
  moved      the server begins in an empty folder
  late       the server answers when the game has long begun
  picks      another child is picked while the server is silent
  gaps       files of two children are gone from a device, and still in the cloud
  hostile    starts with servers that mean no good
"""
import base64
import json
import os
import pathlib
import secrets
import shutil
import subprocess
import sys
import threading
import urllib.error
import urllib.request

HERE = pathlib.Path(__file__).resolve().parent
sys.dont_write_bytecode = True
sys.path[:0] = [str(HERE.parent), str(HERE.parents[2] / 'tools')]
import slot_server
from hostile import KINDS, Hostile, Strain
from run import Failed
from story import Player, demand, tell

PASSWORD = secrets.token_hex(8)


class Moody(slot_server.Handler):
    """Passes each answer through the server's `trouble`."""

    def answer(self):
        self.server.requests.append(self.path)
        return self.server.trouble(self.path, super().answer())

    def log_message(self, *_):
        pass


def serve(folder, certificate=None):
    server = slot_server.Server(folder / 'server', PASSWORD, certificate=certificate, handler=Moody)
    server.requests, server.trouble, server.handle_error = [], lambda path, answer: answer, lambda *_: None
    threading.Thread(target=server.serve_forever, daemon=True).start()
    return server


def blocks(path):
    """All that a slot on the server holds, as one text."""
    try:
        return ' '.join(base64.b64decode(block).decode() for block in json.loads(path.read_text())['Blocks'].values())
    except (ValueError, KeyError, TypeError):
        return ''


class Device(Player):
    def __init__(self, root, address, password=PASSWORD, before=None):
        root.mkdir(exist_ok=True)
        os.environ.update(PLAYHOUSE_SLOT_SERVER=address, PLAYHOUSE_SLOT_PASSWORD=password)
        super().__init__(root, '--stage', 'slots', before=before)

    def settle(self):
        self.do('step 3', 'settle', 'step 3')

    def wait(self, what, holds):
        for _ in range(200):
            if holds():
                return
            self.do('step 15')
        raise Failed(f'waited in vain for {what}')

    def shows(self, path):
        return any(thing['active'] for thing in self.do(f'find {path}'))

    def text(self, path):
        return self.do(f'get {path} Label text')

    def type_name(self, family):
        self.do('step 60')
        self.press('SlotLogin/Panel/Name')
        self.do('type ' + json.dumps('\b' * 20 + family + '\n'), 'step 2')
        self.picture('login')
        self.press('Ready')
        return self

    def pass_name_gate(self):
        """What the question says about that name, and about who would go there, once the cloud has answered."""
        self.do('step 40')
        self.answer_gate()
        self.wait('the cloud\'s answer', lambda: self.text('FamilyQuestion/Panel/There') != 'Waiting for the cloud')
        self.do('step 30')
        self.picture('family')
        children = [thing['path'] for thing in self.do('find Children/Child') if thing['active'] and thing['path'].endswith('/Name')]
        return [self.text(f'FamilyQuestion/Panel/{line}') for line in ('Name', 'There')] + sorted(map(self.text, children))

    def log_in(self, family='Müller'):
        """A grown-up, who says yes to a name that is new here."""
        self.type_name(family)
        if self.shows('FamilyGate(Clone)'):
            self.agree_to_name()
        return self

    def agree_to_name(self):
        self.pass_name_gate()
        self.press('FamilyQuestion/Panel/Agree')

    def reach_title(self):
        self.wait('the title', lambda: self.shows('SlotButton') and not self.shows('SlotScreen'))
        self.do('step 160')
        return self

    def open_slots(self):
        """The names on the cards, once the cloud's list has come. A name that nobody has chosen is not shown."""
        self.do('room MainMenu', 'step 5', 'tap SlotButton', 'step 40')
        self.settle()
        return self.names()

    def names(self):
        cards = [thing['path'] for thing in self.do('find Cards/Card') if thing['active'] and thing['path'].endswith('/Face')]
        return [self.text(card.removesuffix('Face') + 'Name') for card in cards]

    def edit(self, button, name, face):
        self.do(f'tap {button}', 'step 40', 'tap ProfileEditor/Panel/Name', 'type ' + json.dumps('\b' * 14 + name), f'tap Faces/{face}',
                'tap Panel/Save')
        self.settle()

    def answer_gate(self):
        self.type_year()
        self.settle()

    def collect_gift(self, day):
        self.do(f'call CurrentDay ScriptableIntValue SetValue {day}')

    def day(self):
        return self.do('get CurrentDay ScriptableIntValue _value')

    def sync(self):
        self.do('call SlotKeeping SyncLocalChangesBehaviour SyncNow')
        self.settle()

    def x_of(self, doll):
        return round(self.do('room Living', 'step 10', f'get {doll}')['position'][0])

    def dirty(self):
        return [json.loads(record.read_text())['IsDirty'] for record in self.root.rglob('SlotData.json')]

    def complains(self, what, *words):
        lines = [line['text'] for line in self.do('problems')]
        if len(lines) != len(words) or not all(word in line for word, line in zip(words, lines)):
            raise Failed(f'{what}: expected a line for each of {words}, got {lines}')


def devices(root):
    folder = pathlib.Path(root)
    server = serve(folder)
    tablet = Device(folder / 'tablet', server.address).log_in().reach_title()
    tablet.open_slots()
    tablet.edit('Card1/Edit', 'Ida', 'frog')
    tablet.do('back', 'step 2', 'room Living', 'step 10', 'carry Sam to 110 2.4')
    tablet.collect_gift(1)
    tablet.do('step 310')
    tablet.settle()
    demand(tablet.dirty(), [False], 'five seconds after a change, the slot is dirty')

    phone = Device(folder / 'phone', server.address).log_in().reach_title()
    demand((phone.text('SlotButton/Name'), phone.day(), phone.x_of('Stool/Sam')), ('Ida', 1, 110), 'on a new device')

    # The places in the slot are applied once. At later starts the saved rooms count.
    places = next(phone.root.rglob('ObjectsState.data'))
    seated = places.read_bytes()
    phone.do('carry Sam to 100 2.4')
    phone.quit()
    places.write_bytes(seated)
    phone = Device(folder / 'phone', server.address).log_in().reach_title()
    demand(phone.x_of('Sam'), 100, 'Sam, of whom the slot knows an older place')

    # Both play on. The phone is later, is asked, and takes the cloud's copy over its own saved rooms.
    phone.do('carry Mia to 106 1.9', 'pause', 'resume', 'step 10')
    tablet.do('carry Sam to 98 2.4')
    tablet.collect_gift(5)
    tablet.sync()
    phone.collect_gift(2)
    phone.sync()
    phone.do('step 40')
    demand([phone.text(f'{card}/Days') for card in ('Local', 'Cloud')], ['2/7', '5/7'], 'the two copies')
    phone.picture('which-copy')
    phone.do('tap Panel/Cloud', 'step 40')
    demand(phone.shows('WhichCopyQuestion'), True, 'a tap alone decides')
    phone.do('back', 'step 40')
    demand((phone.shows('WhichCopyQuestion'), phone.shows('Gate(Clone)')), (True, False), 'the back key closes the gate first')
    phone.do('tap Panel/Cloud', 'step 40')
    phone.answer_gate()
    aside = [path.read_text() for path in phone.root.rglob('*.not-kept')]
    demand(sum('2' in text for text in aside) > 0, True, 'the copy that lost is kept aside')
    phone.do('step 10')
    demand((phone.day(), phone.x_of('Sam'), phone.x_of('Mia')), (5, 98, 103), 'after taking the cloud\'s copy')

    # The other way round. The question goes with its scene, is asked again, and the device's copy is kept.
    phone.collect_gift(6)
    phone.sync()
    tablet.collect_gift(7)
    tablet.sync()
    tablet.do('step 40', 'scene Home', 'step 10')
    tablet.wait('the question', lambda: tablet.shows('WhichCopyQuestion'))
    phone.collect_gift(3)  # before somebody answers
    phone.sync()
    for copy in '6/7', '3/7':
        tablet.wait(f'the question about {copy}', lambda: tablet.shows('WhichCopyQuestion'))
        demand(tablet.text('Cloud/Days'), copy, 'the copy in the cloud')
        tablet.do('step 40', 'tap Panel/Local', 'step 40')
        tablet.answer_gate()
    phone.quit()
    phone = Device(folder / 'phone', server.address).log_in().reach_title()
    demand(phone.day(), 7, 'after a download at the start')

    # A slot made on one device turns up on the other, and goes when it is deleted there.
    phone.open_slots()
    phone.edit('NewSlot', 'Tom', 'tiger')
    phone.reach_title().sync()
    demand(tablet.open_slots(), ['Ida', 'Tom'], 'the slots on the tablet')
    tablet.picture('slots')
    tablet.do('back', 'step 2')
    phone.open_slots()
    phone.do('tap Card2/Pick')
    phone.settle()
    phone.reach_title().open_slots()
    phone.do('tap Card2/Delete', 'step 40', 'tap Panel/Yes', 'step 40')
    phone.answer_gate()
    demand(tablet.open_slots(), ['Ida'], 'the slots on the tablet after the deletion')
    tablet.complains('the tablet')
    phone.complains('the phone')

    stranger = Device(folder / 'stranger', server.address).log_in('../' + slot_server.file_name('Müller')[:8]).reach_title()
    demand(stranger.open_slots(), ['User'], 'the slots of another family')


def troubles(root):
    folder = pathlib.Path(root)
    server = serve(folder)
    honest = server.trouble
    device = Device(folder / 'device', server.address).log_in().reach_title()
    device.do('set SlotKeeping SyncLocalChangesBehaviour _syncDelay 1000')
    device.collect_gift(1)
    device.sync()

    # While a slow upload is on its way the child plays on, and what it changes meanwhile goes with the next one.
    answering = threading.Event()
    server.trouble = lambda path, answer: answer if path != '/api/UploadSlot' or answering.wait(60) else b''
    device.collect_gift(2)
    server.requests.clear()
    device.do('call SlotKeeping SyncLocalChangesBehaviour SyncNow')
    device.wait('the upload', lambda: '/api/UploadSlot' in server.requests)
    demand(device.do('tap MainMenu/Play', 'step 20', 'room')['room'], 'Living', 'the room during an upload')
    device.collect_gift(3)
    answering.set()
    device.settle()
    demand(device.dirty(), [True], 'changed during the upload, the slot is dirty')
    device.sync()
    demand(device.dirty(), [False], 'after the next upload, the slot is dirty')
    device.complains('a slow server')

    def fail(*_):
        raise slot_server.Refusal(500)

    def hang_up(*_):
        raise ConnectionAbortedError

    for day, (trouble, words) in enumerate([(fail, 'HTTP 500'), (hang_up, 'Empty reply'), (lambda *_: b'<html>', "server's answer"),
                                            (lambda *_: {}, 'not about the slot')], 4):
        server.trouble = trouble
        device.collect_gift(day)
        device.sync()
        device.complains(words, words)
        demand((device.dirty(), device.day()), ([True], day), f'after "{words}"')
    server.trouble = lambda path, answer: {} if path == '/api/UploadSlot' else answer
    device.sync()
    device.complains('an empty answer to an upload', 'not about the slot')
    demand(device.dirty(), [True], 'after an empty answer to an upload, the slot is dirty')
    server.trouble = honest
    device.sync()
    demand((device.shows('Panel/Local'), device.dirty()), (False, [False]), 'the server did store it, and nobody is asked about that')

    # Another device has changed the slot.
    for path in (folder / 'server').rglob('*.json'):
        slot = json.loads(path.read_text())
        slot['Blocks']['DailyState'] = base64.b64encode(b'{"CurrentDay": 6}').decode()
        path.write_text(json.dumps(slot | {'ChangeTag': 'other'}))
    device.collect_gift(2)
    device.do('call SlotKeeping SyncLocalChangesBehaviour SyncNow')
    device.wait('the question which copy to keep', lambda: device.shows('Panel/Local'))
    device.do('step 40', 'back', 'step 4')
    device.sync()
    device.do('step 60')
    demand((device.shows('WhichCopyQuestion'), device.dirty()), (False, [True]), 'put off until the next start')
    device.quit()
    device = Device(folder / 'device', server.address).log_in()
    device.wait('the question at the next start', lambda: device.shows('Panel/Local'))
    device.do('step 40')
    device.press('Panel/Local', wait=40)
    device.answer_gate()
    device.reach_title().do('set SlotKeeping SyncLocalChangesBehaviour _syncDelay 1000')

    # An empty list deletes nobody.
    device.open_slots()
    device.edit('NewSlot', 'Tom', 'tiger')
    device.reach_title().sync()
    server.trouble = fail
    device.collect_gift(1)
    device.open_slots()
    device.do('tap Card2/Pick')
    device.settle()
    device.reach_title().do('problems')
    server.trouble = lambda path, answer: {'Slots': []} if path == '/api/ListSlots' else answer
    demand(device.open_slots(), ['User', 'Tom'], 'the slots after an empty list')
    device.do('back', 'step 2')

    # A slot that the cloud cannot delete stays on the device too.
    server.trouble = honest
    device.open_slots()
    server.trouble = fail
    device.do('tap Card2/Delete', 'step 40', 'tap Panel/Yes', 'step 40')
    device.answer_gate()
    device.complains('a failed deletion', 'HTTP 500')
    demand((device.shows('Card2'), device.shows('Busy'), len(device.dirty())), (True, False, 2), 'after a failed deletion')
    server.trouble = honest
    device.quit()

    # A key that climbs out of the slot's folder: nothing of that download is written, on an old device or a new one.
    for path in (folder / 'server').rglob('*.json'):
        slot = json.loads(path.read_text())
        path.write_text(json.dumps(slot | {'ChangeTag': 'new', 'Blocks': {'DailyState': 'e30=', '../x': 'e30='}}))
    for name in 'device', 'new':
        before = {path: path.read_bytes() for path in folder.rglob('LocalSaves/*/*')}
        device = Device(folder / name, server.address).log_in()
        device.wait('the title', lambda: device.shows('SlotButton'))
        device.complains(f'a bad key on "{name}"', '../x')
        demand({path: path.read_bytes() for path in folder.rglob('LocalSaves/*/*')}, before, 'the slots after a bad key')
        device.process.kill()
    demand(list(folder.rglob('x.data')), [], 'files outside the slots')


def logins(root):
    folder = pathlib.Path(root)
    server = serve(folder)
    device = Device(folder / 'alone', '')
    demand(device.do('step 2') and device.shows('SlotLogin'), False, 'without an address, a login shows')
    device.reach_title().collect_gift(1)
    device.sync()
    demand(device.open_slots(), ['User'], 'the slots without an address')
    demand([line for line in device.do('log') if 'Syncing' in line['text'] or line['level'] != 'info'], [], 'without an address')
    device.quit()

    wrong = secrets.token_hex(8)
    device = Device(folder / 'wrong', server.address, wrong)
    for name in '', '  ':
        device.log_in(name)
        demand((device.shows('SlotLogin'), server.requests), (True, []), f'after the name "{name}"')
    device.type_name('Van Berg')
    demand(device.pass_name_gate(), ['VanBerg', 'The cloud refused the name or the password.\nThese games are only on this device.'], 'a wrong password')
    demand(device.shows('Panel/Agree'), False, 'a yes without an answer')
    device.do('back', 'step 4', 'back', 'step 4')
    demand(device.reach_title().open_slots(), ['User'], 'without the cloud')
    device.complains('without the cloud', 'HTTP 401')
    demand(list(folder.glob('server/*')), [], 'the server\'s folder after a wrong password')
    device.quit()

    # The password has changed since the last login.
    Device(folder / 'wrong', server.address).log_in('Van Berg').reach_title().quit()
    device = Device(folder / 'wrong', server.address, wrong).type_name('vanberg').reach_title()
    device.complains('a wrong password', 'HTTP 401')
    device.open_slots()
    demand(device.shows('RefusedLogin'), True, 'the slot screen tells of the wrong password')
    device.picture('refused')
    device.complains('the slot screen', 'HTTP 401')
    device.quit()
    demand([path for path in folder.rglob('*') if path.is_file() and wrong.encode() in path.read_bytes()], [], 'files with the password')

    certificate = folder / 'own.pem'
    subprocess.run(['openssl', 'req', '-x509', '-newkey', 'ec', '-pkeyopt', 'ec_paramgen_curve:prime256v1', '-nodes', '-subj', '/CN=127.0.0.1',
                    '-keyout', certificate, '-out', certificate], check=True, capture_output=True)
    server = serve(folder, certificate)
    device = Device(folder / 'wary', server.address).type_name('Berg')
    demand(device.pass_name_gate(), ['Berg', 'The cloud does not answer.\nPlease try again later.'], 'a self-signed certificate')
    device.complains('a self-signed certificate', 'certificate')
    demand(server.requests, [], 'requests to a server that nobody vouches for')


def sizes(root):
    folder = pathlib.Path(root)
    server = serve(folder)
    device = Device(folder / 'device', server.address).log_in().reach_title()
    device.open_slots()
    device.edit('Card1/Edit', 'Ida', 'frog')
    device.edit('NewSlot', 'Tom', 'tiger')
    device.reach_title().sync()
    device.collect_gift(3)
    device.sync()

    # No slot is lost with a damaged file: it counts neither as there nor as deleted, and comes back from a device.
    for damage in '', '{"SlotName": "x', '[]', '{}':
        toms = next(path for path in folder.glob('server/*/*.json') if 'Tom' in blocks(path))
        toms.write_text(damage)
        phone = Device(folder / 'phone', server.address).log_in().reach_title()
        demand(phone.open_slots(), ['Ida'], f'the slots on another device after "{damage}"')
        phone.kill()
        shutil.rmtree(folder / 'phone')
        device.open_slots()
        device.do('tap Card2/Pick')
        device.settle()
        demand(device.reach_title().open_slots(), ['Ida', 'Tom'], f'the slots after "{damage}"')
        device.do('tap Card2/Pick')
        device.settle()
        demand((device.reach_title().text('SlotButton/Name'), device.day()), ('Tom', 3), f'after "{damage}"')
        device.sync()
        device.collect_gift(4)
        device.collect_gift(3)
        device.sync()
        demand('Tom' in blocks(toms), True, f'after "{damage}", the server has the slot')

    def upload(number):
        head = '--x\r\nContent-Disposition: form-data; name="slot"\r\n\r\nbig\r\n--x\r\nContent-Disposition: form-data; name="datas"; '
        body = (head + f'filename="{number}"\r\n\r\n').encode() + b'z' * 1_500_000 + b'\r\n--x--\r\n'
        login = base64.b64encode(f'Big:{PASSWORD}'.encode()).decode()
        request = urllib.request.Request(server.address + '/api/UploadSlot', body, {
            'Authorization': f'Basic {login}', 'Content-Type': 'multipart/form-data; boundary=x'})
        try:
            return urllib.request.urlopen(request, timeout=30).status
        except urllib.error.HTTPError as error:
            return error.code

    demand([upload(number) for number in (1, 2, 3, 2)], [200, 200, 413, 200], 'uploads of 1.5 MB')

    # Sixty children, each with a name of 100,000 letters.
    slot = json.loads(toms.read_text())
    slot['Blocks']['ProfileData'] = base64.b64encode(json.dumps({'UserName': 'ë' * 100_000}).encode()).decode()
    for number in range(60):
        name = f'child{number}'
        (toms.parent / slot_server.file_name(name)).with_suffix('.json').write_text(json.dumps(slot | {'SlotName': name}))
    phone = Device(folder / 'phone', server.address).log_in().reach_title()
    phone.open_slots()
    phone.wait('the children', lambda: len(phone.names()) > 1)
    names = [name for name in phone.names() if name != 'User']  # who began because so many took too long
    demand((len(names), max(map(len, names))), (50, 14), 'those from the cloud, and the letters of the longest name')


def moved(root):
    folder = pathlib.Path(root)
    server = serve(folder)
    device = Device(folder / 'device', server.address).log_in().reach_title()
    device.open_slots()
    device.edit('Card1/Edit', 'Ida', 'frog')
    for name, face in ('Tom', 'tiger'), ('Eva', 'lion'):
        device.edit('NewSlot', name, face)
        device.reach_title().sync()
        device.open_slots()
    children = ['Eva', 'Ida', 'Tom']
    for place in 'swapped while somebody plays', 'swapped before the start':
        device.do('back', 'step 2')
        if 'start' in place:
            device.quit()
        server.folder = folder / place
        if 'start' in place:
            device = Device(folder / 'device', server.address).log_in().reach_title()
        demand(sorted(device.open_slots()), children, f'the children on the device, {place}')
        sent = [blocks(path) for path in server.folder.glob('*/*.json')]
        demand([sum(name in slot for slot in sent) for name in children], [1, 1, 1], f'the children on the server, {place}')
    device.complains('a new folder')


def late(root):
    folder = pathlib.Path(root)
    server = serve(folder)
    honest = server.trouble
    tablet = Device(folder / 'tablet', server.address).log_in().reach_title()
    tablet.collect_gift(1)
    tablet.sync()
    phone = Device(folder / 'phone', server.address).log_in().reach_title()
    phone.do('pause')
    phone.quit()
    tablet.collect_gift(5)
    tablet.sync()

    for name, before in ('phone', 1), ('new', 0):
        answering = threading.Event()
        server.requests.clear()
        server.trouble = lambda path, answer: (name == 'new' and len(server.requests) == 1 or answering.wait(60)) and answer
        device = Device(folder / name, server.address).log_in().reach_title()
        demand(device.day(), before, f'on "{name}", before the server has answered')
        if name == 'phone':
            device.press('MainMenu/Play', wait=60)
            device.do('take Sam')
            server.requests.clear()
        if name == 'new':
            device.do('tap SlotButton', 'step 40')
        answering.set()
        server.trouble = honest
        if name == 'phone':
            device.wait('the cloud\'s copy', lambda: '/api/GetSlotData' in server.requests)
            device.do('step 120')
            carried = [thing['path'] for thing in device.do('held')]
            demand((device.do('room')['room'], carried, device.day()), ('Living', ['Sam'], before), 'while the child carries a doll')
            device.do('bring 100 2.4', 'release')
            device.wait('the newer copy', lambda: device.day() == 5)
        else:
            device.settle()
            demand(device.names(), ['User', 'User'], 'the slots on a new device, its own and the one from the cloud')
            device.do('tap Card2/Pick')
            device.wait('the one from the cloud', lambda: device.day() == 5)
            demand(device.reach_title().open_slots(), ['User'], 'the own one had done nothing yet')
            demand(len([*server.folder.glob('*/*.json')]), 1, 'slots in the cloud')
        device.quit()


def picks(root):
    folder = pathlib.Path(root)
    server = serve(folder)
    device = Device(folder / 'device', server.address).log_in().reach_title()
    device.collect_gift(1)
    device.open_slots()
    device.edit('NewSlot', 'Tom', 'tiger')
    device.reach_title().sync()
    demand(device.open_slots(), ['Tom', 'User'], 'the slots')

    over = threading.Event()
    server.trouble = lambda path, answer: over.wait(120) and b''
    device.do('tap Card2/Pick', 'step 20')
    demand((device.shows('CloudNotice/Leave'), device.text('CloudNotice/Text')), (True, 'Waiting for the cloud'), 'during the wait')
    device.picture('waiting')
    device.do('back', 'step 4')
    demand((device.shows('SlotScreen'), device.text('SlotButton/Name')), (False, 'Tom'), 'left by the back key')

    server.trouble = lambda path, answer: answer
    device.open_slots()
    server.trouble = lambda path, answer: over.wait(120) and b''
    device.do('tap Card2/Pick', 'step 20')
    strain = Strain(device)
    taken = strain.until(lambda: device.shows('SlotButton') and device.text('SlotButton/Name') == 'User')
    demand(taken < 400, True, f'the other child plays after {taken} frames')
    over.set()
    strain.until(lambda: device.said("The slot server's answer"))   # what a game still waits for at its end counts as a leak
    device.quit()


def lose_blocks(root):
    for path in root.rglob('LocalSaves/*/*.data'):
        path.unlink()


def gaps(root):
    folder = pathlib.Path(root)
    server = serve(folder)
    device = Device(folder / 'device', server.address).log_in().reach_title()
    device.open_slots()
    device.edit('Card1/Edit', 'Ida', 'frog')
    device.collect_gift(3)
    device.sync()
    device.edit('NewSlot', 'Tom', 'tiger')
    device.reach_title().sync()
    device.do('room Living', 'step 10', 'carry Sam to 110 2.4', 'pause')
    device.quit()
    lose_blocks(device.root)

    device = Device(folder / 'device', server.address).log_in().reach_title()
    demand((device.text('SlotButton/Name'), device.x_of('Sam')), ('Tom', 110), 'who plays, in his own room')
    demand(device.open_slots(), ['Tom', 'Ida'], 'the names')
    demand(device.text('Card2/Days'), '3/7', 'the gifts of Ida')
    device.picture('names')
    demand(device.said('ProfileData.data is gone, and comes back from the cloud'), 2, 'a word about each name')
    device.do('back', 'step 2')
    device.collect_gift(1)
    device.sync()
    sent = [blocks(path) for path in server.folder.glob('*/*.json')]
    demand([sum(name in slot for slot in sent) for name in ('Ida', 'Tom')], [1, 1], 'the names in the cloud')
    device.quit()

    honest = server.trouble
    for collects in False, True:
        lose_blocks(device.root)
        answering = threading.Event()
        server.trouble = lambda path, answer: answering.wait(60) and answer
        device = Device(folder / 'device', server.address).log_in().reach_title()
        demand(device.day(), 0, 'before the server has answered')
        if collects:
            device.collect_gift(1)
        answering.set()
        server.trouble = honest
        device.wait('the name in the running game', lambda: device.reach_title().text('SlotButton/Name') == 'Tom')
        demand(device.day(), 1, 'the gifts')
        device.sync()
        sent = [blocks(path) for path in server.folder.glob('*/*.json')]
        demand([sum(name in slot for slot in sent) for name in ('Ida', 'Tom')], [1, 1], 'the names in the cloud')
        device.quit()


def hostile(root):
    folder = pathlib.Path(root)
    honest = serve(folder)
    troubles = []

    def start(name, server):
        device = Device(folder / name, server.address)
        device.log_in()
        strain = Strain(device)
        taken = strain.until(lambda: device.said('(WaitTestCloudLogin) took'))  # what follows needs no server, and varies
        if strain.until(lambda: device.shows('MainMenu/Play')) >= 1500:
            raise Failed(f'{name}: the play button never comes')
        return device, strain, taken

    usual = {}
    for visit in 'first start', 'next start':
        device, strain, usual[visit] = start('honest', honest)
        device.do('pause')
        device.quit()
        slow = strain.slow + 3

    for kind in KINDS:
        server = Hostile(lambda _: kind if len(server.asked) > 1 else None, honest.server_port)  # a grown-up agrees to the name
        for visit, frames in usual.items():
            device, strain, taken = start(kind, server)
            strain.step(300)
            device.do('pause')
            costs = {'frames that the server held the start': (taken, frames + 120), 'megabytes': (strain.megabytes, 450),
                     'slow frames': (strain.slow, slow)}
            troubles += [f'{kind}, {visit}: {cost:.0f} {what}, at most {most:.0f}' for what, (cost, most) in costs.items() if cost > most]
            device.kill()
    if troubles:
        raise Failed('\n' + '\n'.join(troubles))


if __name__ == '__main__':
    tell(devices, troubles, logins, sizes, moved, late, picks, gaps, hostile)
