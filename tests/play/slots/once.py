#!/usr/bin/env python3
"""Each child is in the cloud once, and on each device, whatever becomes of the answers: once.py GAME STORY [--pictures FOLDER]

  lost     an answer to each kind of request is lost, on each device
  killed   the game is killed after each request of a child's first upload
  slow     each answer takes a while, and a second device waits for the family's children
  asleep   the phone sleeps at some moment before a child enters a room, and may be ended there
  silent   who plays before a sibling takes over, while the cloud is silent, reaches it later
  begun    a child is made on a new device before the cloud sends the family's own
  twice    the cloud carries out an upload a second time
"""
import itertools
import json
import pathlib
import secrets
import shutil
import threading
import time

from children import CHILDREN, in_cloud, pass_gate, three_children
from cloud import Device, blocks, serve, slot_server
from story import demand, tell


def lose_each(server):
    """The server does its work, but its next answer to each kind of request is lost. The kinds that are still to come."""
    left = {*slot_server.OPERATIONS}

    def lose(path, answer):
        if path in left:
            left.remove(path)
            raise ConnectionAbortedError
        return answer
    server.trouble = lose
    return left


def put_sam(device, x):
    """The child who plays does that, and leaves the game for a moment, which saves its rooms."""
    device.do('room Living', 'step 10', f'carry Sam to {x} 2.4', 'pause', 'resume', 'step 10')


def places_of_sam(device):
    """With each child, whom the device's screen shows once."""
    places = []
    for name in sorted(device.open_slots()):
        if name != device.text('SlotButton/Name'):
            device.do(f'tap Card{device.names().index(name) + 1}/Pick')
            device.wait(name, lambda: device.shows('SlotButton') and device.text('SlotButton/Name') == name)
        else:
            device.do('back', 'step 2')
        device.reach_title()
        places.append((name, device.x_of('Sam')))
        device.open_slots()
    device.do('back', 'step 2')
    return places


def lost(root):
    folder = pathlib.Path(root)
    server = serve(folder)
    children = [('Ida', 98), ('Tom', 106)]
    tablet = Device(folder / 'tablet', server.address).log_in('Berg').reach_title()
    for (name, place), button, face in zip(children, ('Card1/Edit', 'NewSlot'), ('frog', 'tiger')):
        left = lose_each(server)
        tablet.open_slots()
        tablet.edit(button, name, face)
        if button != 'NewSlot':
            tablet.do('back', 'step 2')
        tablet.reach_title()
        put_sam(tablet, place)
        tablet.collect_gift(1)
        for _ in range(5):
            tablet.sync()
        demand((left, tablet.shows('WhichCopyQuestion')), ({'/api/DeleteSlot'}, False), f'the answers about {name} that were not lost')
        demand(tablet.dirty().count(True), 0, f'{name} is in the cloud in the end')
    demand((in_cloud(server, 'Berg'), places_of_sam(tablet)), (['Ida', 'Tom'], children), 'on the first device')

    phone = Device(folder / 'phone', server.address).type_name('Berg')
    phone.pass_name_gate()
    left = lose_each(server)
    phone.press('FamilyQuestion/Panel/Agree')
    demand(places_of_sam(phone.reach_title()), children, 'on the second device')

    # A child whose first upload has no answer yet is in the cloud all the same, and goes from there with the bin.
    phone.open_slots()
    lose_each(server)
    phone.edit('NewSlot', 'Max', 'dog')
    phone.reach_title().sync()
    demand(in_cloud(server, 'Berg'), ['Ida', 'Max', 'Tom'], 'the children in the cloud')
    server.trouble = lambda path, answer: answer
    phone.open_slots()
    phone.do('tap Card2/Pick')
    phone.settle()
    phone.reach_title()
    left = lose_each(server)
    phone.do('tap SlotButton', 'step 40')
    for _ in range(2):  # the answer about the deletion is lost too
        if 'Max' in phone.names():
            pass_gate(phone, f'tap Card{phone.names().index("Max") + 1}/Delete', 'step 40', 'tap Panel/Yes')
    phone.do('back', 'step 2')
    demand('/api/DeleteSlot' in left, False, 'the deletion was not asked for')
    names = ['Ida', 'Tom']
    demand((in_cloud(server, 'Berg'), sorted(phone.open_slots()), sorted(tablet.open_slots())), (names, names, names), 'without Max')


def killed(root):
    folder = pathlib.Path(root)
    server = serve(folder)
    device = Device(folder / 'device', '').reach_title()
    device.open_slots()
    device.edit('Card1/Edit', 'Ida', 'frog')
    device.do('back', 'step 2')
    put_sam(device, 106)
    device.quit()

    for number in itertools.count(1):
        held, over, count = threading.Event(), threading.Event(), itertools.count(1)

        def hold(path, answer):
            """The server has done its work when the game is killed."""
            if path != '/api/ListSlots' and next(count) == number:
                held.set()
                over.wait(60)
            return answer
        server.trouble = hold
        device = Device(folder / 'device', server.address).log_in('Berg')
        device.wait('the title', lambda: held.is_set() or device.shows('SlotButton'))
        if not held.is_set():
            break
        device.kill()
        over.set()
    server.trouble = lambda path, answer: answer
    phone = Device(folder / 'phone', server.address).log_in('Berg')
    for each in device, phone:
        demand(places_of_sam(each.reach_title()), [('Ida', 106)], 'the only child')
    demand(in_cloud(server, 'Berg'), ['Ida'], 'in the cloud')
    demand(number > 5, True, f'killed after {number - 1} requests')


def slow(root):
    folder = pathlib.Path(root)
    server = serve(folder)
    three_children(folder, server).quit()

    def take_time(path, answer):
        time.sleep(0.35)
        return answer
    phone = Device(folder / 'phone', server.address).type_name('Berg')
    phone.pass_name_gate()
    server.trouble = take_time
    phone.press('FamilyQuestion/Panel/Agree')
    phone.do('step 60')
    demand(phone.shows('CloudNotice/Leave'), True, 'she sees that the game waits')
    phone.picture('waiting')
    phone.reach_title()
    server.trouble = lambda path, answer: answer
    demand(phone.text('SlotButton/Name') in CHILDREN, True, 'one of them plays')
    demand(sorted(phone.open_slots()), CHILDREN, 'and all are there')
    phone.quit()

    # Nobody has to wait. When the others come after all, a new child makes way for them, unless it has played.
    for plays in False, True:
        device = Device(folder / f'plays {plays}', server.address).type_name('Berg')
        device.pass_name_gate()
        answering = threading.Event()
        server.trouble = lambda path, answer: answering.wait(60) and answer
        device.press('FamilyQuestion/Panel/Agree')
        device.press('CloudNotice/Leave')
        demand(device.shows('CloudNotice'), False, 'still waiting')
        device.reach_title()
        if plays:
            device.do('tap MainMenu/Play', 'step 20')
        answering.set()
        device.settle()
        device.do('step 60')
        device.settle()
        demand(device.text('SlotButton/Name') in CHILDREN, not plays, 'one of the family plays')
        demand(sorted(device.open_slots()), CHILDREN + ['User'] * plays, 'the children')
        device.complains('an impatient grown-up')
        device.quit()


def asleep(root):
    folder = pathlib.Path(root)
    server = serve(folder)
    three_children(folder, server).quit()
    phone = Device(folder / 'phone', server.address).type_name('Berg')
    ended = {}  # the moments after which the phone held other files than before, each with a copy of all of them

    def sleep(moment, *lines):
        phone.do(*lines, 'pause')
        files = frozenset((path, path.read_bytes()) for path in phone.root.rglob('*') if path.suffix in ('.json', '.data', '.roominfo'))
        if files not in ended:
            ended[files] = moment
            shutil.copytree(phone.root, folder / moment)
        phone.do('resume')

    sleep('at the gate', 'step 40')
    phone.answer_gate()
    sleep('at the question')
    phone.wait('the cloud\'s answer', lambda: phone.shows('FamilyQuestion/Panel/Agree'))
    answering = threading.Event()
    server.trouble = lambda path, answer: answering.wait(60) and answer
    phone.press('FamilyQuestion/Panel/Agree', wait=0)
    for frame in range(0, 300, 10):
        sleep(f'{frame} frames after the yes', 'step 10')
    phone.reach_title()
    for moment, line in (('on the title', 'step 1'), ('on the slot screen', 'tap SlotButton'), ('in the editor', 'tap Card1/Edit'), ('after it', 'back')):
        sleep(moment, line, 'step 40')
    phone.do('back', 'step 2')
    answering.set()
    server.trouble = lambda path, answer: answer
    for frame in range(0, 300, 10):
        sleep(f'{frame} frames after the answer', 'step 10')
    phone.settle()

    def demand_family(device, moment):
        demand((device.reach_title().text('SlotButton/Name') in CHILDREN, sorted(device.open_slots())), (True, CHILDREN), moment)
        device.do('pause')
        device.quit()
        demand((in_cloud(server, 'Berg'), len([*server.folder.glob('*/*.json')])), (CHILDREN, len(CHILDREN)), f'in the cloud, {moment}')

    demand_family(phone, 'woken each time')
    for moment in ended.values():
        demand_family(Device(folder / moment, server.address).log_in('Berg'), f'ended {moment}')
        shutil.rmtree(folder / moment)


def fall_silent(server):
    """Until the answer is set."""
    answering = threading.Event()
    server.trouble = lambda path, answer: answering.wait(120) and answer
    return answering


def gifts_in_cloud(server, name):
    copy = next(text for text in map(blocks, server.folder.glob('*/*.json')) if f'"{name}"' in text)
    return int(copy.partition('"CurrentDay":')[2][:1] or 0)


def silent(root):
    folder = pathlib.Path(root)
    server = serve(folder)
    device = three_children(folder, server)
    for day, restarts in (2, False), (3, True):
        answering = fall_silent(server)
        name = device.text('SlotButton/Name')
        device.collect_gift(day)
        device.do('tap SlotButton', 'step 40')
        other = device.names()[1]
        device.do('tap Card2/Pick')
        device.wait(other, lambda: device.shows('SlotButton') and device.text('SlotButton/Name') == other)
        device.reach_title()
        if restarts:
            device.kill()
        answering.set()
        server.trouble = lambda path, answer: answer
        if restarts:
            device = Device(device.root, server.address).log_in('Berg').reach_title()
        device.wait(f'the gifts of {name}', lambda: gifts_in_cloud(server, name) == day)
        demand(device.text('SlotButton/Name'), other, 'who plays')
    device.settle()
    demand((in_cloud(server, 'Berg'), device.dirty()), (CHILDREN, [False] * 3), 'the children in the cloud')


def begun(root):
    folder = pathlib.Path(root)
    server = serve(folder)
    three_children(folder, server).quit()
    family = server.folder
    for what in 'the first one has done nothing', 'nor has she at the next start', 'she has played':
        server.folder = folder / f'server, {what}'
        shutil.copytree(family, server.folder)
        phone = Device(folder / what, server.address).type_name('Berg')
        phone.pass_name_gate()
        answering = fall_silent(server)
        phone.press('FamilyQuestion/Panel/Agree')
        phone.press('CloudNotice/Leave')
        phone.reach_title()
        if 'played' in what:
            put_sam(phone, 106)
        phone.do('room MainMenu', 'step 5', 'tap SlotButton', 'step 40')
        phone.edit('NewSlot', 'Max', 'dog')
        phone.reach_title()
        if 'start' in what:
            phone.kill()
        answering.set()
        server.trouble = lambda path, answer: answer
        if 'start' in what:
            phone = Device(phone.root, server.address).log_in('Berg').reach_title()
        phone.settle()
        first = ['User'] * ('played' in what)
        names = phone.open_slots()
        demand((names[0], sorted(names)), ('Max', sorted([*CHILDREN, 'Max', *first])), f'who plays, and all children: {what}')
        phone.do('back', 'step 2')
        sent = len([*CHILDREN, 'Max', *first])
        phone.wait('all of them in the cloud', lambda: len([*server.folder.glob('*/*.json')]) == sent)
        if first:
            phone.do(f'tap Card{phone.open_slots().index("User") + 1}/Pick')
            phone.settle()
            demand(phone.reach_title().x_of('Sam'), 106, 'where the first one has put Sam')
        phone.quit()


def twice(root):
    folder = pathlib.Path(root)
    server = serve(folder)
    device = Device(folder / 'device', server.address).log_in('Berg').reach_title()
    device.collect_gift(1)
    device.sync()

    def repeat(path, answer):
        if path == '/api/UploadSlot':
            for copy in server.folder.glob('*/*.json'):
                copy.write_text(json.dumps(json.loads(copy.read_text()) | {'ChangeTag': secrets.token_hex(8)}))
        return answer
    server.trouble = repeat
    for day in 2, 3:
        device.collect_gift(day)
        device.sync()
        device.do('step 60')
        demand((device.shows('WhichCopyQuestion'), device.dirty()), (False, [False]), f'a question on day {day}, and what is unsent')


if __name__ == '__main__':
    tell(lost, killed, slow, asleep, silent, begun, twice)
