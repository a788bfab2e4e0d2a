#!/usr/bin/env python3
"""same.py BUILD: the game's own content, built twice from nothing, is the same in every byte.

The second build has fewer processors, and they pass for older ones: steps come in another order, and mathematics takes other ways."""
import os
import sys
import tempfile
from pathlib import Path

from builder import SOURCES, start_builder

OLDER = 'glibc.cpu.hwcaps=-AVX2_Usable,-AVX2,-FMA_Usable,-FMA,-FMA4_Usable,-FMA4,-AVX512F'


def files(folder):
    return {path.relative_to(folder): path for path in folder.rglob('*') if path.is_file()}


def main(root):
    builders = []
    for name in 'one', 'other':
        builders.append(start_builder(sys.argv[1], SOURCES / 'content', SOURCES / 'tests/stages', root / name, root / f'{name}-cache'))
        os.sched_setaffinity(0, sorted(os.sched_getaffinity(0))[:2])
        os.environ['GLIBC_TUNABLES'] = OLDER
    for builder in builders:
        _, mistakes = builder.communicate()
        if builder.returncode:
            sys.exit(f'the content does not build: {mistakes}')
    one, other = files(root / 'one'), files(root / 'other')
    differing = sorted(str(name) for name in one.keys() | other.keys()
                       if name not in one or name not in other or one[name].read_bytes() != other[name].read_bytes())
    print(f'{len(one)} files, {len(differing)} of them differ')
    sys.exit('\n'.join(differing) or (0 if one else 'nothing was built'))


if __name__ == '__main__':
    with tempfile.TemporaryDirectory(prefix='same-') as folder:
        main(Path(folder))
