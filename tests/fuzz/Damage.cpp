#include "tests/fuzz/Damage.h"
#include <algorithm>
#include <cstdint>
#include <cstring>

using engine::Bytes;

Bytes Damage(Bytes bytes, std::minstd_rand& chance) {
    auto below = [&](size_t count) { return count ? chance() % count : 0; };
    for (size_t changes = 1 + below(3); changes > 0 && !bytes.empty(); --changes) {
        size_t at = below(bytes.size()), length = std::min(bytes.size() - at, 1 + below(40));
        auto start = bytes.begin() + static_cast<ptrdiff_t>(at), end = start + static_cast<ptrdiff_t>(length);
        switch (below(24)) {  // most keep the length, or little would be read
        case 0: bytes.resize(at); break;
        case 1: bytes.erase(start, end); break;
        case 2: {
            Bytes piece(start, end);
            bytes.insert(bytes.begin() + static_cast<ptrdiff_t>(below(bytes.size())), piece.begin(), piece.end());
            break;
        }
        case 3:
        case 4:
        case 5:
        case 6: bytes[at] ^= static_cast<std::byte>(1 << below(8)); break;
        case 7:
        case 8:
        case 9:
        case 10: bytes[at] = static_cast<std::byte>(below(256)); break;
        default: {
            static constexpr int32_t Nasty[] = {0,         1,          -1,         -2,      INT32_MAX,
                                                INT32_MIN, 0x7F800000, 0x7FC00000, 0x10000, 255};
            int32_t number = below(2) ? Nasty[below(std::size(Nasty))] : static_cast<int32_t>(below(300));
            std::memcpy(&bytes[at], &number, std::min<size_t>(4, bytes.size() - at));
        }
        }
    }
    return bytes;
}
