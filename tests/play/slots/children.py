#!/usr/bin/env python3
"""No list from the cloud deletes a child, and the bin always does: children.py GAME STORY [--pictures FOLDER]

  evening    the names that a family types in an evening, right and wrong
  spellings  a server's old folders, each named after one spelling of a name
  family     somebody types another family's name at the start
  older      the server goes on from an older copy of its folder
  elsewhere  a child is deleted on a second device, and a grown-up brings it back
  full       the bin works on a full disk, and a gift that is collected there is kept
  cramped    the disk is full at some step of making a child: there is one, or none
  busy       the bin works while the cloud is still busy with that child, or with the list
  spoilt     one child's copy in the cloud is of no use: the others come to a new device all the same
"""
import base64
import json
import os
import pathlib
import resource
import shutil
import signal
import threading

from cloud import Device, blocks, serve, slot_server
from story import demand, tell

CHILDREN = ['Eva', 'Ida', 'Tom']


def put_away(device):
    """The files of the children who are not playing: their rooms."""
    return {path.relative_to(device.root): path.read_bytes() for path in device.root.rglob('v4-children/*/**/*') if path.is_file()}


def log_in(folder, server, name):
    return Device(folder / 'device', server.address).log_in(name).reach_title()


def three_children(folder, server):
    """Eva plays in the end; each has rooms of its own."""
    device = log_in(folder, server, 'Berg')
    device.open_slots()
    device.edit('Card1/Edit', 'Ida', 'frog')
    for name, face in ('Tom', 'tiger'), ('Eva', 'lion'):
        device.do('back', 'step 2', 'pause', 'resume', 'step 60', 'room MainMenu', 'step 20')
        device.open_slots()
        device.edit('NewSlot', name, face)
        device.reach_title().sync()
        device.open_slots()
    device.do('back', 'step 2', 'pause', 'resume', 'step 60')
    device.sync()
    demand(sorted(device.open_slots()), CHILDREN, 'the children at first')
    device.do('back', 'step 2')
    demand(len(put_away(device)) > 2, True, 'rooms are put away')
    return device


def in_cloud(server, family):
    """The children whom the server has under that family's name."""
    slots = [blocks(path) for path in slot_server.account_folder(server.folder, family).glob('*.json')]
    return sorted(name for name in [*CHILDREN, 'Lea', 'Max'] for slot in slots if f'"{name}"' in slot)


def evening(root):
    folder = pathlib.Path(root)
    server = serve(folder)
    there = 'Children in the cloud under this name: {}\nWhoever is there comes to this device too.'.format
    other = Device(folder / 'other', server.address).log_in('Tal').reach_title()
    other.open_slots()
    other.edit('Card1/Edit', 'Lea', 'cat')
    other.sync()
    other.quit()

    def where():
        """Who is under which name in the cloud, which knows no other name."""
        names = {family: in_cloud(server, family) for family in ('Berg', 'Tal')}
        demand(len([*server.folder.iterdir()]), sum(map(bool, names.values())), 'the names that the cloud knows')
        return names

    # Two children have played without a cloud. A grown-up mistypes the first name, and sees it.
    device = Device(folder / 'device', '').reach_title()
    device.open_slots()
    device.edit('Card1/Edit', 'Ida', 'frog')
    device.edit('NewSlot', 'Tom', 'tiger')
    device.reach_title().quit()
    device = Device(folder / 'device', server.address).type_name('Tal')
    demand(device.pass_name_gate(), ['Tal', there(1), 'Ida', 'Tom'], 'the question about a mistyped name')
    device.press('FamilyQuestion/Panel/Refuse')
    demand((device.shows('SlotLogin/Panel'), where()), (True, {'Berg': [], 'Tal': ['Lea']}), 'after a no')
    device.type_name('Berg')
    demand(device.pass_name_gate(), ['Berg', 'The cloud does not know this name yet.', 'Ida', 'Tom'], 'the question about the right name')
    device.press('FamilyQuestion/Panel/Agree')
    device.reach_title().sync()
    device.open_slots()
    device.do('tap Card2/Pick')
    device.settle()
    device.reach_title().sync()
    ours = {'Berg': ['Ida', 'Tom'], 'Tal': ['Lea']}
    demand(where(), ours, 'after a yes')
    device.quit()

    # A child taps about in the form, and gets no further than the gate. The name is there again, and goes on with one tap.
    device = Device(folder / 'device', server.address)
    server.requests.clear()
    for typed, gate in ('', False), ('xy', True):
        device.type_name(typed).do('step 40')
        demand(device.shows('FamilyGate(Clone)'), gate, f'a gate after "{typed}"')
        device.do('back', 'step 60')
        demand((device.do('get SlotLogin/Panel/Name InputField text'), device.shows('Panel/Leave'), server.requests), ('Berg', False, []), f'after "{typed}"')
    device.press('Ready')
    demand(sorted(device.reach_title().open_slots()), ['Ida', 'Tom'], 'with one tap')
    device.quit()

    # Capital letters are the same name, here and on another device.
    device = Device(folder / 'device', server.address).type_name('BERG')
    demand(sorted(device.reach_title().open_slots()), ['Ida', 'Tom'], 'in capital letters')
    device.quit()
    phone = Device(folder / 'phone', server.address).type_name('b e:rg')
    demand(phone.pass_name_gate(), ['berg', there(2)], 'the question in small letters, on a new device')
    phone.press('FamilyQuestion/Panel/Agree')
    demand((sorted(phone.reach_title().open_slots()), where()), (['Ida', 'Tom'], ours), 'in small letters, on a new device')
    phone.quit()

    def play_without_cloud(name, face):
        device = Device(folder / 'device', '').reach_title()
        device.open_slots()
        device.edit('NewSlot', name, face)
        device.reach_title().quit()

    # A grown-up who says yes to a wrong name sends nobody there, not even a child whom no cloud has yet, and is asked again
    # before those who are missing follow.
    play_without_cloud('Eva', 'lion')
    device = Device(folder / 'device', server.address).type_name('Tal')
    demand(device.pass_name_gate(), ['Tal', there(1)], 'the question about another family')
    device.press('FamilyQuestion/Panel/Agree')
    demand(device.reach_title().open_slots(), ['Eva', 'Lea'], 'who plays, and who came')
    device.collect_gift(5)
    device.sync()
    device.do('tap Panel/BringBack')
    demand(device.pass_name_gate(), ['Tal', there(1), 'Eva'], 'the question who follows')
    device.press('FamilyQuestion/Panel/Refuse')
    demand((device.names(), where()), (['Eva', 'Lea'], ours), 'nobody follows')
    device.quit()

    # The wrong name stands there on the next day, when a child goes on with one tap. Nobody follows either.
    play_without_cloud('Max', 'dog')
    device = Device(folder / 'device', server.address)
    device.do('step 60')
    device.press('Ready')
    device.reach_title().collect_gift(5)
    device.sync()
    demand((sorted(device.open_slots()), where()), (['Eva', 'Lea', 'Max'], ours), 'with one tap on the wrong name')
    device.quit()

    # Under the right name a grown-up brings both along, and leaves the other family's child alone.
    device = Device(folder / 'device', server.address).type_name('Berg')
    demand((sorted(device.reach_title().open_slots()), where()), (['Eva', 'Ida', 'Max', 'Tom'], ours), 'back under the right name')
    device.do('tap Panel/BringBack')
    demand(device.pass_name_gate(), ['Berg', there(2), 'Eva', 'Max'], 'the question who comes along')
    device.press('FamilyQuestion/Panel/Agree')
    device.settle()
    device.sync()
    device.do(f'tap Card{device.names().index("Eva") + 1}/Pick')
    device.settle()
    device.reach_title().sync()
    ours['Berg'] = ['Eva', 'Ida', 'Max', 'Tom']
    demand((sorted(device.open_slots()), where()), (ours['Berg'], ours), 'those whom a grown-up has seen')
    device.complains('the evening')
    device.quit()

    # An earlier game kept only the last name that somebody had typed.
    settings = next(device.root.rglob('settings.json'))
    names = json.loads(settings.read_text())
    settings.write_text(json.dumps(names | {'SlotServerUserName': 'Tal'}))
    device = Device(folder / 'device', server.address).type_name('Berg')
    demand(sorted(device.reach_title().open_slots()), ours['Berg'], 'with the settings of an earlier game')


def spellings(root):
    for number, (old, finds) in enumerate([
            (['Berg'], {'berg': 'Berg', 'BERG ': 'Berg', 'Berg': 'Berg'}),
            (['McAdam'], {'McAdam': 'McAdam', 'mcadam': 'McAdam'}),
            (['ÖZ'], {'Öz': 'ÖZ'}),
            (['Berg', 'berg'], {'Berg': 'Berg', 'BERG': 'berg', 'berg': 'berg'}),   # two families, or one that once mistyped
            (['Berg', 'BERG'], {'Berg': 'Berg', 'berg': 'Berg', 'BERG': 'BERG'}),
            ([], {'Berg': None, ' berg': None})]):
        folder = pathlib.Path(root, str(number))
        for name in old:
            (folder / slot_server.file_name(name)).mkdir(parents=True)
            (folder / slot_server.file_name(name) / name).touch()
        found = {name: next((path.name for path in slot_server.account_folder(folder, name).glob('*')), None) for name in finds}
        demand(found, finds, f'with folders for {old}')


def pass_gate(device, *lines):
    device.do(*lines, 'step 40')
    device.picture('gate')
    device.answer_gate()


def family(root):
    folder = pathlib.Path(root)
    server = serve(folder)
    other = Device(folder / 'other', server.address).log_in('Tal').reach_title()
    other.open_slots()
    other.edit('Card1/Edit', 'Lea', 'cat')
    other.sync()
    other.quit()
    device = three_children(folder, server)
    rooms = put_away(device)
    device.quit()

    for frames in 2, 12, 40:  # killed while the list comes, or when it has come
        device = log_in(folder, server, 'Tal')
        device.do('tap SlotButton', f'step {frames}')
        device.kill()
    device = log_in(folder, server, 'Tal')
    demand(sorted(device.open_slots()), ['Eva', 'Lea'], 'under another family\'s name: who plays, and theirs')
    device.picture('aside')
    demand(put_away(device) == rooms, True, 'the rooms of those who left the screen are as they were')
    device.do('tap NewSlot', 'step 40')
    demand([face for face in ('frog', 'tiger', 'lion', 'cat', 'dog') if device.shows(f'Faces/{face}')], ['dog'],
           'the faces of those who left the screen are kept for them')
    device.do('back', 'step 2', 'back', 'step 2')
    device.collect_gift(6)
    device.sync()
    demand(in_cloud(server, 'Tal'), ['Lea'], 'in the other family\'s account')
    device.quit()
    device = log_in(folder, server, 'Brg')
    demand((device.open_slots(), in_cloud(server, 'Brg'), device.shows('Panel/BringBack')), (['Eva'], [], True), 'under a name that nobody has')
    device.quit()
    device = log_in(folder, server, 'Berg')
    demand(sorted(device.open_slots()), CHILDREN, 'under their own name')
    demand((put_away(device) == rooms, device.shows('Panel/BringBack')), (True, True), 'their rooms, and a way back for Lea')
    demand((device.day(), in_cloud(server, 'Berg'), device.dirty().count(True)), (6, CHILDREN, 0), 'what was played under the wrong name')
    device.quit()

    # Who plays under the other name, and changes nothing there, is no more missing than the others afterwards.
    device = log_in(folder, server, 'Tal')
    device.open_slots()
    device.quit()
    device = log_in(folder, server, 'Berg')
    device.do(f'tap Card{device.open_slots().index("Tom") + 1}/Pick')
    device.settle()
    device.reach_title().quit()
    device = Device(folder / 'device', '').reach_title()
    demand(sorted(device.open_slots()), CHILDREN, 'on the next day, without the cloud')
    device.quit()

    device = log_in(folder, server, 'Bergmann')
    device.open_slots()
    device.do('tap Panel/BringBack')
    device.agree_to_name()
    device.settle()
    demand(in_cloud(server, 'Bergmann'), sorted([*CHILDREN, 'Lea']), 'a grown-up has moved all to a new name')


def older(root):
    folder = pathlib.Path(root)
    server = serve(folder)
    device = log_in(folder, server, 'Berg')
    device.open_slots()
    device.edit('Card1/Edit', 'Ida', 'frog')
    device.sync()
    device.quit()
    shutil.copytree(folder / 'server', folder / 'backup')
    device = log_in(folder, server, 'Berg')
    device.collect_gift(4)
    device.sync()
    device.quit()
    device = three_children(folder, server)
    rooms = put_away(device)
    server.folder = folder / 'backup'
    names = device.open_slots()
    demand(sorted(names), ['Eva', 'Ida'], 'the old copy does not know Tom')
    demand(device.text(f'Card{names.index("Ida") + 1}/Days'), '4/7', 'the gifts of Ida, whose copy there is older')
    device.do('back', 'step 2')
    server.folder = folder / 'server'
    demand((sorted(device.open_slots()), put_away(device) == rooms), (CHILDREN, True), 'with the newer folder')


def elsewhere(root):
    folder = pathlib.Path(root)
    server = serve(folder)
    device = three_children(folder, server)
    rooms = put_away(device)
    phone = Device(folder / 'phone', server.address).log_in('Berg').reach_title()
    names = phone.open_slots()
    gone = next(name for name in names[1:] if name != 'Eva')
    pass_gate(phone, f'tap Card{names.index(gone) + 1}/Delete', 'step 40', 'tap Panel/Yes')
    left = sorted({*CHILDREN} - {gone})
    demand(sorted(phone.open_slots()), left, 'on the device where it was deleted')
    demand(sorted(device.open_slots()), left, 'on the other one it leaves the screen')

    device.kill()
    device = log_in(folder, server, 'Berg')
    demand((sorted(device.open_slots()), put_away(device) == rooms), (left, True), 'after a kill')
    device.do('tap Panel/BringBack')
    device.agree_to_name()
    device.settle()
    demand(sorted(device.open_slots()), CHILDREN, 'a grown-up has brought it back')
    demand((put_away(device) == rooms, device.shows('Panel/BringBack')), (True, False), 'its rooms, and nobody else to bring back')
    phone.do('back', 'step 2')
    demand(sorted(phone.open_slots()), CHILDREN, 'the cloud has it again')


def fail_writes():  # in place of ending the game
    signal.signal(signal.SIGXFSZ, signal.SIG_IGN)
    os.dup2(os.open(os.devnull, os.O_WRONLY), 2)


def leave_room(device, size=resource.RLIM_INFINITY):
    """On the disk, for files that are no larger."""
    resource.prlimit(device.process.pid, resource.RLIMIT_FSIZE, (size, resource.RLIM_INFINITY))


def full(root):
    folder = pathlib.Path(root)
    server = serve(folder)
    three_children(folder, server).quit()
    device = Device(folder / 'device', '', before=fail_writes).reach_title()
    rooms = put_away(device)
    demand(sorted(device.open_slots()), CHILDREN, 'the children before')
    leave_room(device, 0)
    pass_gate(device, 'tap Card2/Delete', 'step 40', 'tap Panel/Yes')
    demand((device.shows('Card2'), len(put_away(device)) < len(rooms), device.shows('FullDisk')), (False, True, False), 'after the bin')

    device.collect_gift(3)
    leave_room(device)
    device.do('tap Card3/Pick')                # the other one who is left
    device.settle()
    device.reach_title().quit()
    device = Device(folder / 'device', '').reach_title()
    device.open_slots()
    device.do('tap Card2/Pick')
    device.settle()
    demand(device.reach_title().day(), 3, 'the gifts of who collected one on a full disk')


def cramped(root):
    folder = pathlib.Path(root)
    device = Device(folder / 'device', '', before=fail_writes).reach_title()
    device.open_slots()
    device.edit('Card1/Edit', 'Ida', 'frog')
    device.do('back', 'step 2', 'room Living', 'step 10', 'carry Sam to 106 2.4', 'pause', 'resume', 'step 60')
    device.open_slots()
    device.edit('NewSlot', 'Tom', 'tiger')
    device.reach_title()

    # Making Tom has written files of these sizes, one after the other. On a disk that is nearly full the small ones still fit.
    slots = next(device.root.rglob('LocalSaves'))
    steps = {path.stat().st_size for place in (slots, *device.root.rglob('v4-children')) for path in place.rglob('*') if path.is_file()}
    for size in sorted(steps - {0}):
        leave_room(device, size - 1)
        device.open_slots()
        device.edit('NewSlot', 'Eva', 'lion')
        demand(device.shows('FullDisk'), True, f'she is told that {size} bytes do not fit')
        device.press('FullDisk/Close')
        if device.shows('ProfileEditor'):  # she tries again, and gives up
            device.press('ProfileEditor/Panel/Save')
            demand(device.shows('FullDisk'), True, 'and is told so again')
            device.press('FullDisk/Close')
            device.do('back', 'step 20')
        demand((device.names(), len([*slots.iterdir()])), (['Tom', 'Ida'], 2), f'the children when {size} bytes do not fit')
        device.do('back', 'step 2')

    leave_room(device)
    device.open_slots()
    device.edit('NewSlot', 'Eva', 'lion')
    device.reach_title().quit()
    device = Device(folder / 'device', '').reach_title()
    demand((device.text('SlotButton/Name'), sorted(device.open_slots())), ('Eva', CHILDREN), 'with room on the disk')
    device.do(f'tap Card{device.names().index("Ida") + 1}/Pick')
    device.settle()
    demand(device.reach_title().x_of('Sam'), 106, 'where Ida has left Sam')


def busy(root):
    folder = pathlib.Path(root)
    server = serve(folder)
    device = three_children(folder, server)

    def silence(*paths):
        """Until the answer is set."""
        answering = threading.Event()
        server.trouble = lambda path, answer: answer if path not in paths or answering.wait(60) else b''
        return answering

    def play(card, name):
        device.do(f'tap {card}/Pick')
        device.wait(name, lambda: device.shows('SlotButton') and device.text('SlotButton/Name') == name)
        device.reach_title()

    def delete(name=None):
        """That child, or one who is not playing."""
        device.do('tap SlotButton', 'step 40')
        names = device.names()
        card = names.index(name) if name else 1
        device.do(f'tap Card{card + 1}/Delete', 'step 40', 'tap Panel/Yes', 'step 40')
        device.type_year()
        return names[card]

    answering = silence('/api/DeleteSlot', '/api/ListSlots')
    kept = delete()
    device.do('back', 'step 4', 'tap SlotButton', 'step 40')
    play(f'Card{device.names().index(kept) + 1}', kept)
    answering.set()
    device.settle()
    device.quit()
    device = log_in(folder, server, 'Berg')
    demand((device.text('SlotButton/Name'), sorted(device.open_slots())), (kept, CHILDREN), 'picked after all, during its deletion')
    device.do('back', 'step 2')

    left = [*CHILDREN]
    for waiting in '/api/UploadSlot', '/api/ListSlots':
        answering = silence(waiting)
        gone = None
        if 'Upload' in waiting:  # of the child who has just played
            gone = device.text('SlotButton/Name')
            device.collect_gift(3)
            device.do('call SlotKeeping SyncLocalChangesBehaviour SyncNow')
            device.wait('the upload', lambda: server.requests[-1] == waiting)
            device.do('tap SlotButton', 'step 40')
            play('Card2', device.names()[1])
        gone = delete(gone)
        left.remove(gone)
        answering.set()
        device.settle()
        device.do('step 60', 'back', 'step 2')
        device.settle()
        for start in False, True:
            if start:
                device.quit()
                device = log_in(folder, server, 'Berg')
            demand((sorted(device.open_slots()), in_cloud(server, 'Berg'), len(device.dirty())), (left, left, len(left)),
                   f'without {gone}, deleted during {waiting}')
            device.do('back', 'step 2')

    # The cloud has deleted a child, and has not said so yet, when the screen is opened anew. The child's newest play is
    # nowhere else; it goes all the same.
    device.open_slots()
    device.edit('NewSlot', 'Lea', 'cat')
    device.reach_title().sync()
    server.trouble = lambda path, answer: b'' if path == '/api/UploadSlot' else answer
    device.collect_gift(5)
    device.do('tap SlotButton', 'step 40')
    play('Card2', left[0])
    answering = silence('/api/DeleteSlot')
    delete('Lea')
    device.wait('the deletion', lambda: server.requests[-1] == '/api/DeleteSlot')
    device.do('back', 'step 4', 'tap SlotButton', 'step 200')
    answering.set()
    device.settle()
    device.do('step 60')
    demand((device.names(), in_cloud(server, 'Berg')), (left, left), 'without Lea')


def spoilt(root):
    folder = pathlib.Path(root)
    server = serve(folder)
    three_children(folder, server).quit()
    large = base64.b64encode(b' ' * (3 << 20)).decode()
    damages = {'a key that is no name': {'../x': 'e30='}, 'more than any game keeps': {'DailyState': large, 'RoomState': large}}
    for what, damage in damages.items():
        for path in sorted(slot_server.account_folder(server.folder, 'Berg').glob('*.json')):  # as the list names them
            copy = path.read_text()
            slot = json.loads(copy)
            name = next(name for name in CHILDREN if name in blocks(path))
            path.write_text(json.dumps(slot | {'ChangeTag': 'new', 'Blocks': slot['Blocks'] | damage}))
            others = sorted({*CHILDREN} - {name})
            phone = Device(folder / 'phone', server.address).log_in('Berg').reach_title()
            demand((phone.text('SlotButton/Name') in others, sorted(phone.open_slots())), (True, others), f'with {what} in the copy of {name}')
            phone.quit()
            shutil.rmtree(phone.root)
            device = log_in(folder, server, 'Berg')
            demand((sorted(device.open_slots()), device.shows('Panel/BringBack')), (CHILDREN, False), f'where {name} has played, with {what}')
            device.quit()
            path.write_text(copy)


if __name__ == '__main__':
    tell(evening, spellings, family, older, elsewhere, full, cramped, busy, spoilt)
