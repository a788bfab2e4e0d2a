#include "engine/audio/Vorbis.h"
#include <algorithm>
#include <cstring>
#include <string_view>
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

namespace engine {

namespace {

/// An open file in memory, in the form that the library reads.
struct VorbisFile {
    const Bytes& bytes;
    size_t place = 0;
    OggVorbis_File file{};
    bool isOpen = false;

    explicit VorbisFile(const Bytes& bytes) : bytes(bytes) {
        isOpen = ov_open_callbacks(this, &file, nullptr, 0, {Read, Seek, nullptr, Tell}) == 0;
    }
    VorbisFile(const VorbisFile&) = delete;
    ~VorbisFile() { if (isOpen) ov_clear(&file); }

    static size_t Read(void* to, size_t size, size_t count, void* source) {
        auto& self = *static_cast<VorbisFile*>(source);
        const size_t taken = std::min(size * count, self.bytes.size() - self.place);
        if (taken) std::memcpy(to, self.bytes.data() + self.place, taken);
        self.place += taken;
        return taken / size;
    }
    static int Seek(void* source, ogg_int64_t offset, int from) {
        auto& self = *static_cast<VorbisFile*>(source);
        const auto size = static_cast<ogg_int64_t>(self.bytes.size());
        const ogg_int64_t target = offset + (from == SEEK_SET ? 0 : from == SEEK_CUR ? static_cast<ogg_int64_t>(self.place) : size);
        if (target < 0 || target > size) return -1;
        self.place = static_cast<size_t>(target);
        return 0;
    }
    static long Tell(void* source) { return static_cast<long>(static_cast<VorbisFile*>(source)->place); }
};

}

static bool HasMark(const Bytes& file, size_t place, std::string_view mark) {
    return file.size() >= place + mark.size() && std::memcmp(file.data() + place, mark.data(), mark.size()) == 0;
}

/// A number that is stored with its lowest byte first, as on every machine that runs the game.
template <class T> static T NumberAt(const Bytes& file, size_t place) {
    T number;
    std::memcpy(&number, file.data() + place, sizeof number);
    return number;
}

static constexpr size_t OggPageHead = 27;              // without the sizes of its pieces

/// Where the last page begins; the size of the file when there is none.
static size_t LastOggPage(const Bytes& file) {
    for (size_t place = file.size() < OggPageHead ? 0 : file.size() - OggPageHead + 1; place-- > 0;)
        if (HasMark(file, place, "OggS")) return place;
    return file.size();
}

bool Vorbis::IsWhole(const Bytes& file) {
    const size_t page = LastOggPage(file);
    if (page == file.size()) return false;
    const size_t pieces = std::to_integer<size_t>(file[page + 26]);
    size_t end = page + OggPageHead + pieces;
    if (end > file.size()) return false;
    for (size_t i = 0; i < pieces; ++i) end += std::to_integer<size_t>(file[page + OggPageHead + i]);
    const bool isLast = (file[page + 5] & std::byte{4}) != std::byte{};
    return isLast && end <= file.size();
}

/// Opening the file would take a thousand times as long, for tables that only decoding needs.
Vorbis::Head Vorbis::ReadHead(const Bytes& file) {
    constexpr size_t head = OggPageHead + 1;           // the first page holds one piece
    if (!HasMark(file, 0, "OggS") || !HasMark(file, head, "\1vorbis") || file.size() < head + 30) return {};
    const int channels = NumberAt<uint8_t>(file, head + 11), frequency = NumberAt<int32_t>(file, head + 12);
    const auto samples = NumberAt<int64_t>(file, LastOggPage(file) + 6), tenMinutes = int64_t{600} * frequency;
    if (channels == 0 || frequency <= 0 || samples <= 0 || samples > tenMinutes) return {};        // a damaged length must not take all memory
    return {channels, frequency, samples};
}

std::vector<int16_t> Vorbis::Decode(const Bytes& bytes) {
    const Head head = ReadHead(bytes);
    std::vector<int16_t> values(static_cast<size_t>(head.samples * head.channels));
    VorbisFile source(bytes);
    char* to = reinterpret_cast<char*>(values.data());
    char* const end = to + values.size() * sizeof(int16_t);
    while (to < end) {                     // it comes in short pieces
        int part = 0;
        const long got = ov_read(&source.file, to, static_cast<int>(std::min<ptrdiff_t>(end - to, 1 << 20)), 0, 2, 1, &part);
        if (got == OV_HOLE) continue;      // a damaged stretch is left out
        if (got <= 0 || part != 0) break;
        to += got;
    }
    return values;
}

}
