#include "game/serialization/field/SerializerOutput.h"
#include "game/serialization/field/Utf16.h"

void SerializerOutput::SetStream(ByteStream* value) {
    stream = value;
    Clear();
    written = stream ? stream->Position() : 0;
}

void SerializerOutput::MakeRoom(size_t count) {
    Flush();
    if (buffer.size() < count) buffer.resize(2 * count);
}

void SerializerOutput::WriteLarge(const void* bytes, size_t count) {
    Flush();
    if (count > buffer.size()) {  // past the buffer
        stream->Write({static_cast<const std::byte*>(bytes), count});
        written += static_cast<int64_t>(count);
    } else {
        std::memcpy(buffer.data(), bytes, count);
        position = count;
    }
}

void SerializerOutput::Flush() {
    if (position > 0) stream->Write({buffer.data(), position});
    written += static_cast<int64_t>(position);
    position = 0;
}

void SerializerOutput::Write7BitEncodedInt(int32_t value) {
    auto rest = static_cast<uint32_t>(value);
    for (; rest >= 0x80; rest >>= 7) WriteByte(static_cast<uint8_t>(rest | 0x80));
    WriteByte(static_cast<uint8_t>(rest));
}

void SerializerOutput::WriteString(std::string_view text) {
    size_t length = Utf16::Length(text);
    EnsureNext(2 * length + 5);
    Write7BitEncodedInt(static_cast<int32_t>(length + 1));
    Utf16::Write(text, buffer.data() + position);
    position += 2 * length;
}

int64_t SerializerOutput::BeginLateWriteInt() {
    EnsureNext(4);
    position += 4;
    return StreamPosition();
}

void SerializerOutput::EndLateWriteInt(int64_t place, int32_t value) {
    int64_t slot = place - 4;
    if (slot >= written) {
        std::memcpy(buffer.data() + (slot - written), &value, 4);
        return;
    }
    stream->SetPosition(slot);
    stream->Write(std::as_bytes(std::span(&value, 1)));
    stream->SetPosition(written);
}
