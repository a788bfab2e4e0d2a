#include "engine/audio/Vorbis.h"
#include <algorithm>
#include <cstring>
#include <optional>
#include <string_view>
#include <utility>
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
    ~VorbisFile() {
        if (isOpen) ov_clear(&file);
    }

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
        const ogg_int64_t target = offset + (from == SEEK_SET   ? 0
                                             : from == SEEK_CUR ? static_cast<ogg_int64_t>(self.place)
                                                                : size);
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

static constexpr size_t OggPageHead = 27;  // the sizes of its pieces follow

static uint32_t StreamOfOggPage(const Bytes& file, size_t page) { return NumberAt<uint32_t>(file, page + 14); }
static bool HasOggFlag(const Bytes& file, size_t page, std::byte flag) {
    return (file[page + 5] & flag) != std::byte{};
}

/// Where its content begins and ends; behind the file's end when it is cut off.
static std::pair<size_t, size_t> ContentOfOggPage(const Bytes& file, size_t page) {
    const size_t pieces = std::to_integer<size_t>(file[page + 26]), begin = page + OggPageHead + pieces;
    size_t end = begin;
    for (size_t piece = page + OggPageHead; piece < std::min(begin, file.size()); ++piece)
        end += std::to_integer<size_t>(file[piece]);
    return {begin, end};
}

/// Of all, or of one stream. The size of the file when there is none.
static size_t LastOggPage(const Bytes& file, std::optional<uint32_t> stream = {}) {
    for (size_t page = file.size() < OggPageHead ? 0 : file.size() - OggPageHead + 1; page-- > 0;)
        if (HasMark(file, page, "OggS") && (!stream || StreamOfOggPage(file, page) == *stream)) return page;
    return file.size();
}

bool Vorbis::IsWhole(const Bytes& file) {
    const size_t page = LastOggPage(file);
    return page < file.size() && HasOggFlag(file, page, std::byte{4}) &&
           ContentOfOggPage(file, page).second <= file.size();
}

/// Opening the file would take a thousand times as long, for tables that only decoding needs. A film has other
/// streams beside its sound; all of them begin with a page of their own.
Vorbis::Head Vorbis::ReadHead(const Bytes& file) {
    constexpr size_t size = 30;
    for (size_t page = 0;
         file.size() >= page + OggPageHead && HasMark(file, page, "OggS") && HasOggFlag(file, page, std::byte{2});) {
        const auto [begin, end] = ContentOfOggPage(file, page);
        if (HasMark(file, begin, "\1vorbis") && file.size() >= begin + size) {
            const int channels = NumberAt<uint8_t>(file, begin + 11), frequency = NumberAt<int32_t>(file, begin + 12);
            const auto samples = NumberAt<int64_t>(file, LastOggPage(file, StreamOfOggPage(file, page)) + 6);
            const int64_t tenMinutes = int64_t{600} * frequency;
            if (channels == 0 || frequency <= 0 || samples <= 0 || samples > tenMinutes)
                return {};  // a damaged length must not take all memory
            return {channels, frequency, samples};
        }
        page = end;
    }
    return {};
}

std::vector<int16_t> Vorbis::Decode(const Bytes& bytes) {
    const Head head = ReadHead(bytes);
    std::vector<int16_t> values(static_cast<size_t>(head.samples * head.channels));
    VorbisFile source(bytes);
    char* to = reinterpret_cast<char*>(values.data());
    char* const end = to + values.size() * sizeof(int16_t);
    while (to < end) {  // it comes in short pieces
        int part = 0;
        const long got =
            ov_read(&source.file, to, static_cast<int>(std::min<ptrdiff_t>(end - to, 1 << 20)), 0, 2, 1, &part);
        if (got == OV_HOLE) continue;  // a damaged stretch is left out
        if (got <= 0 || part != 0) break;
        to += got;
    }
    return values;
}

}
