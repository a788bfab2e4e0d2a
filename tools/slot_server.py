#!/usr/bin/env python3
"""A small server for the game's save slots. It keeps them in FOLDER, apart for each user name.

All users share one password, which is taken from PLAYHOUSE_SLOT_PASSWORD or asked for. It travels with every request,
so give the server a certificate before it listens on anything but this machine.
"""
import argparse
import base64
import contextlib
import email
import email.policy
import getpass
import hashlib
import hmac
import json
import os
import pathlib
import ssl
import sys
import threading
import time
import uuid
from http import HTTPStatus
from http.server import BaseHTTPRequestHandler, ThreadingHTTPServer

LARGEST_REQUEST = 4 << 20  # bytes
LARGEST_SLOT = 4 << 20     # bytes of its blocks; a game's slot has some thousands


class Refusal(Exception):
    def __init__(self, status):
        self.status = status


def packed_now():
    """Ticks of 100 ns since the year 1 in UTC, with the top bit that makes each device show it in its own zone."""
    return 621_355_968_000_000_000 + time.time_ns() // 100 - 2 ** 63


def file_name(name):
    """Names come from outside, so none becomes a path."""
    return hashlib.sha256(name.encode()).hexdigest()[:32]


def account_folder(root, user):
    """Names are the same without regard to case and to blanks at their ends. They once were not: a folder from then is named
    after its exact spelling, and takes its new name when it is asked for. Where two differ only by case, both families
    stay apart, each under its own spelling."""
    user = user.strip()
    folder, exact = root / file_name(user.casefold()), root / file_name(user)
    if folder.exists():
        return exact if exact.exists() else folder
    for spelling in user, user.title(), user.capitalize(), user.upper(), user.lower():
        with contextlib.suppress(FileNotFoundError):
            return (root / file_name(spelling)).rename(folder)
    return folder


class Form:
    def __init__(self, content_type, body):
        message = email.message_from_bytes(f'Content-Type: {content_type}\r\n\r\n'.encode() + body, policy=email.policy.HTTP)
        self.parts = [(part.get_param('name', header='content-disposition'), part.get_filename(), part.get_payload(decode=True) or b'')
                      for part in message.iter_parts()]

    def texts(self, field):
        return [content.decode(errors='replace') for name, _, content in self.parts if name == field]

    def text(self, field):
        if not any(self.texts(field)[:1]):
            raise Refusal(HTTPStatus.BAD_REQUEST)
        return self.texts(field)[0]

    def files(self, field):
        return {key: content for name, key, content in self.parts if name == field}


class Account:
    """The slots of one user. Each is one JSON file, which an upload replaces whole."""

    def __init__(self, folder):
        self.folder = folder

    def path(self, name):
        return self.folder / (file_name(name) + '.json')

    def load(self, path):
        """The slot in a file. None when that is missing or damaged: a device that has the slot then uploads it anew."""
        try:
            slot = json.loads(path.read_text())
            self.record(slot)
            return slot
        except FileNotFoundError:
            return None
        except (ValueError, KeyError, TypeError) as error:
            print(f'{path} is damaged: {error!r}', file=sys.stderr)
            return None

    def load_for_list(self, path):
        try:
            return self.load(path)
        except OSError as error:
            print(error, file=sys.stderr)
            return None

    def read(self, name):
        slot = self.load(self.path(name))
        if not slot:
            raise Refusal(HTTPStatus.NOT_FOUND)
        return slot

    @staticmethod
    def record(slot):
        return {field: slot[field] for field in ('SlotName', 'ChangeTag', 'ModificationDateBinary')} | {'Keys': list(slot['Blocks'])}

    def list_slots(self, _):
        """With damaged ones the list says that it is not whole, or devices would take those for deleted."""
        slots = [self.load_for_list(path) for path in sorted(self.folder.glob('*.json'))]
        return {'Slots': [self.record(slot) for slot in slots if slot], 'IsPartial': None in slots}

    def get_slot(self, form):
        return self.record(self.read(form.text('slot')))

    def get_slot_data(self, form):
        block = self.read(form.text('slot'))['Blocks'].get(form.text('key'))
        if block is None:
            raise Refusal(HTTPStatus.NOT_FOUND)
        return base64.b64decode(block)

    def upload_slot(self, form):
        name = form.text('slot')
        blocks = (self.load(self.path(name)) or {'Blocks': {}})['Blocks']
        for key, content in form.files('datas').items():
            if not key or key in ('.', '..') or set(key) & set('/\\\0'):  # no device would take the slot any more
                raise Refusal(HTTPStatus.BAD_REQUEST)
            blocks[key] = base64.b64encode(content).decode()
        for key in form.texts('delete'):
            blocks.pop(key, None)
        if sum(map(len, blocks.values())) * 3 / 4 > LARGEST_SLOT:
            raise Refusal(HTTPStatus.REQUEST_ENTITY_TOO_LARGE)
        slot = {'SlotName': name, 'ChangeTag': uuid.uuid4().hex, 'ModificationDateBinary': packed_now(), 'Blocks': blocks}

        self.folder.mkdir(parents=True, exist_ok=True)
        draft = self.path(name).with_suffix('.draft')
        with open(draft, 'w') as file:
            json.dump(slot, file, indent=1)
            file.flush()
            os.fsync(file.fileno())
        draft.replace(self.path(name))
        return self.record(slot)

    def delete_slot(self, form):
        self.path(form.text('slot')).unlink(missing_ok=True)
        return {}


OPERATIONS = {'/api/ListSlots': Account.list_slots, '/api/GetSlot': Account.get_slot, '/api/GetSlotData': Account.get_slot_data,
              '/api/UploadSlot': Account.upload_slot, '/api/DeleteSlot': Account.delete_slot}


class Handler(BaseHTTPRequestHandler):
    timeout = 30

    def do_POST(self):
        try:
            self.send(HTTPStatus.OK, self.answer())
        except Refusal as refusal:
            self.send(refusal.status, b'')

    def answer(self):
        length = self.headers.get('Content-Length', '0')
        if not length.isdecimal() or int(length) > LARGEST_REQUEST:
            raise Refusal(HTTPStatus.REQUEST_ENTITY_TOO_LARGE)
        body = self.rfile.read(int(length))
        user = self.user()
        if self.path not in OPERATIONS or len(body) < int(length):
            raise Refusal(HTTPStatus.BAD_REQUEST)
        form = Form(self.headers.get('Content-Type', ''), body)
        try:
            with self.server.lock:
                return OPERATIONS[self.path](Account(account_folder(self.server.folder, user)), form)
        except (OSError, ValueError) as error:
            self.log_error('%s', error)
            raise Refusal(HTTPStatus.INTERNAL_SERVER_ERROR)

    def user(self):
        scheme, _, login = self.headers.get('Authorization', '').partition(' ')
        with contextlib.suppress(ValueError):
            user, _, password = base64.b64decode(login, validate=True).partition(b':')
            if scheme == 'Basic' and user.strip() and hmac.compare_digest(password, self.server.password.encode()):
                return user.decode()
        raise Refusal(HTTPStatus.UNAUTHORIZED)

    def send(self, status, answer):
        is_block = isinstance(answer, bytes)
        body = answer if is_block else json.dumps(answer).encode()
        self.send_response(status)
        self.send_header('Content-Type', 'application/octet-stream' if is_block else 'application/json')
        self.send_header('Content-Length', str(len(body)))
        if status == HTTPStatus.UNAUTHORIZED:
            self.send_header('WWW-Authenticate', 'Basic realm="save slots"')
        self.end_headers()
        self.wfile.write(body)


class Server(ThreadingHTTPServer):
    def __init__(self, folder, password, host='127.0.0.1', port=0, certificate=None, handler=Handler):
        super().__init__((host, port), handler)
        self.folder, self.password, self.lock = pathlib.Path(folder), password, threading.Lock()
        self.address = f'{"https" if certificate else "http"}://{host}:{self.server_port}'
        if certificate:
            tls = ssl.SSLContext(ssl.PROTOCOL_TLS_SERVER)
            tls.load_cert_chain(certificate)
            self.socket = tls.wrap_socket(self.socket, server_side=True, do_handshake_on_connect=False)


if __name__ == '__main__':
    parser = argparse.ArgumentParser(description=__doc__)
    parser.add_argument('folder', metavar='FOLDER')
    parser.add_argument('--host', default='127.0.0.1')
    parser.add_argument('--port', type=int, default=8470)
    parser.add_argument('--certificate', metavar='PEM', help='a file with the key and the certificate chain, for HTTPS')
    options = parser.parse_args()
    password = os.environ.get('PLAYHOUSE_SLOT_PASSWORD') or getpass.getpass('Password for all users: ')
    if not password:
        sys.exit('The password must not be empty.')
    with Server(options.folder, password, options.host, options.port, options.certificate) as server, contextlib.suppress(KeyboardInterrupt):
        print(f'Start the game with PLAYHOUSE_SLOT_SERVER={server.address} and PLAYHOUSE_SLOT_PASSWORD.', flush=True)
        server.serve_forever()
