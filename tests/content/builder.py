"""What the tests of the content build share."""
import json
import os
import subprocess
from pathlib import Path

SOURCES = Path(__file__).resolve().parents[2]


def write(folder, files):
    """Texts as they are, everything else as JSON."""
    for name, content in files.items():
        path = Path(folder, name)
        path.parent.mkdir(parents=True, exist_ok=True)
        path.write_text(content if isinstance(content, str) else json.dumps(content))


def drawing(body, width=40, height=40):
    return f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}">{body}</svg>'


def start_builder(build, content, stages, out, cache=None):
    """`build` is the folder of the built programs."""
    environment = dict(os.environ, XDG_CACHE_HOME=str(cache)) if cache else None
    command = [Path(build, 'tools/content_builder'), SOURCES / 'tools/content',
               Path(build, 'node_modules/@iconify-json/noto/icons.json'), content, stages, out]
    return subprocess.Popen(command, env=environment, text=True, stdout=subprocess.PIPE, stderr=subprocess.PIPE)
