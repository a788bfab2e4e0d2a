#include "game/serialization/field/SerializerInput.h"
#include <algorithm>
#include <stdexcept>
#include "game/serialization/field/Utf16.h"

SerializerInput::SerializerInput(int capacity, ByteStream* stream) : buffer(static_cast<size_t>(capacity)) {
    SetStream(stream);
}

void SerializerInput::SetStream(ByteStream* value) {
    stream = value;
    start = stream ? stream->Position() : 0;
    position = available = 0;
    Stop(stream ? stream->Length() : 0);
}

void SerializerInput::Stop(int64_t at) {
    end = at;
    readable = static_cast<size_t>(std::clamp<int64_t>(end - start, 0, static_cast<int64_t>(available)));
}

void SerializerInput::Fill(size_t count) {
    if (Left() < static_cast<int64_t>(count)) throw std::runtime_error("Trying to read pass the stream!");
    size_t rest = available - position;
    if (buffer.size() < count) {
        std::vector<std::byte> larger(2 * count);
        std::copy_n(buffer.begin() + static_cast<ptrdiff_t>(position), rest, larger.begin());
        buffer = std::move(larger);
    } else {
        std::memmove(buffer.data(), buffer.data() + position, rest);
    }
    start += static_cast<int64_t>(position);
    position = 0;
    for (available = rest; available < count;) {
        int came = stream->Read({buffer.data() + available, buffer.size() - available});
        if (came <= 0) throw std::runtime_error("Trying to read pass the stream!");
        available += static_cast<size_t>(came);
    }
    Stop(end);
}

void SerializerInput::ReadLarge(std::byte* to, size_t count) {
    if (Left() < static_cast<int64_t>(count)) throw std::runtime_error("Trying to read pass the stream!");
    for (; count > buffer.size() && !buffer.empty(); count -= buffer.size(), to += buffer.size())
        ReadBytes(to, buffer.size());
    std::memcpy(to, Bytes(count), count);
}

int32_t SerializerInput::Read7BitEncodedInt() {
    uint32_t value = 0;
    for (int shift = 0; shift < 35; shift += 7) {
        uint32_t byte = ReadByte();
        value |= (byte & 0x7F) << shift;
        if (byte < 0x80) return static_cast<int32_t>(value);
    }
    throw std::runtime_error("WTF");
}

bool SerializerInput::ReadString(std::string& text) {
    auto length = static_cast<uint32_t>(Read7BitEncodedInt());
    text.clear();
    if (length > 1) {
        size_t units = length - 1;
        Utf16::Read(Bytes(2 * units), units, text);
    }
    return length > 0;
}

void SerializerInput::Skip(int64_t count) {
    if (count < 0) throw std::runtime_error("Skip needs to be positive!");
    if (count > Left()) throw std::runtime_error("Trying to read pass the stream!");
    SetPosition({StreamPosition() + count, end});
}

bool SerializerInput::BeginReadSize(Place& after) {
    int32_t size = ReadInt();
    if (size == -1) return false;
    if (size < 0 || size > Left()) throw std::runtime_error("Trying to read pass the stream!");
    after = {StreamPosition() + size, end};
    Stop(after.position);
    return true;
}

size_t SerializerInput::ReadCount() {
    int32_t count = Read7BitEncodedInt();
    if (count < 0 || count > Left()) throw std::runtime_error("Trying to read pass the stream!");
    return static_cast<size_t>(count);
}

void SerializerInput::SetPosition(const Place& place) {
    int64_t inBuffer = place.position - start;
    if (inBuffer >= 0 && inBuffer <= static_cast<int64_t>(available)) {
        position = static_cast<size_t>(inBuffer);
    } else {
        stream->SetPosition(place.position);
        start = place.position;
        position = available = 0;
    }
    Stop(place.end);
}

void SerializerInput::FinishRead() {
    if (stream) stream->SetPosition(StreamPosition());
    SetStream(stream);
}
