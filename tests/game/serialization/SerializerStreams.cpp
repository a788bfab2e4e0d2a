#include <gtest/gtest.h>
#include "Hex.h"
#include "game/serialization/field/SerializerInput.h"
#include "game/serialization/field/SerializerOutput.h"

template <class F> static std::string Written(int capacity, F write) {
    MemoryStream stream;
    SerializerOutput output(capacity, &stream);
    write(output);
    output.Flush();
    return ToHex(stream.bytes);
}

TEST(SerializerStreams, NumbersAndTexts) {
    struct Case {
        void (*write)(SerializerOutput&);
        const char* bytes;
    } cases[] = {
        {[](auto& o) { o.Write7BitEncodedInt(300); }, "AC 02"},
        {[](auto& o) { o.Write7BitEncodedInt(-1); }, "FF FF FF FF 0F"},
        {[](auto& o) { o.WriteString("abc"); }, "04 61 00 62 00 63 00"},
        {[](auto& o) { o.WriteString(""); }, "01"},
        {[](auto& o) { o.WriteNullString(); }, "00"},
        {[](auto& o) { o.WriteNull(); }, "FF FF FF FF"},
        {[](auto& o) { o.WriteString("\xC3\xA9\xE2\x82\xAC\xF0\x9F\x98\x80"); }, "05 E9 00 AC 20 3D D8 00 DE"},
        {[](auto& o) { o.WriteString("a\xED\xA0\xBD\xFF"); },
         "04 61 00 3D D8 FD FF"},  // half a pair is kept, rubbish marked
        {[](auto& o) { o.WriteFloat(1.f); }, "00 00 80 3F"},
        {[](auto& o) {
             o.WriteRect({1, 2, 3, 4});
         },
         "00 00 80 3F 00 00 00 40 00 00 40 40 00 00 80 40"},
        {[](auto& o) {
             o.WriteVector4({4, 3, 2, 1});
         },
         "00 00 80 40 00 00 40 40 00 00 00 40 00 00 80 3F"},
    };
    for (const Case& c : cases)
        for (int capacity : {1, 3, 64}) EXPECT_EQ(Written(capacity, c.write), c.bytes);
}

TEST(SerializerStreams, TextsComeBack) {
    for (std::string text : {std::string(), std::string("abc"), std::string(5000, 'x'),
                             std::string("\xC3\xA9 \xE2\x82\xAC \xF0\x9F\x98\x80 \xED\xA0\xBD.")}) {
        MemoryStream stream;
        SerializerOutput output(16, &stream);
        output.WriteString(text);
        output.Flush();
        stream.SetPosition(0);
        SerializerInput input(8192, &stream);
        std::string read = "old";
        EXPECT_TRUE(input.ReadString(read));
        EXPECT_EQ(read, text);
        EXPECT_EQ(input.Capacity(), text.size() == 5000 ? 20000u : 8192u);
    }
}

TEST(SerializerStreams, SizesAreFilledInWhereverTheyLie) {
    for (int capacity : {4, 16, 4096}) {
        std::string bytes = Written(capacity, [](SerializerOutput& output) {
            int64_t outer = output.BeginSizeTrack();
            for (int i = 0; i < 20; ++i) output.WriteInt(7);
            int64_t inner = output.BeginSizeTrack();
            output.WriteByte(9);
            output.WriteSizeTrack(inner);
            output.WriteSizeTrack(outer);
            output.WriteByte(1);
        });
        EXPECT_TRUE(bytes.starts_with("55 00 00 00 07")) << bytes;
        EXPECT_TRUE(bytes.ends_with("07 00 00 00 01 00 00 00 09 01")) << bytes;
    }
}

TEST(SerializerStreams, AWriteThatWasGivenUpDoesNotReachTheNextFile) {
    MemoryStream failed, next;
    SerializerOutput output(64, &failed);
    output.WriteInt(7);
    output.SetStream(&next);
    output.WriteByte(1);
    output.Flush();
    EXPECT_EQ(ToHex(next.bytes), "01");
}

TEST(SerializerStreams, ReaderLeavesRecordsAndStreamsWhereItShould) {
    MemoryStream stream(FromHex("06 00 00 00 | 02 00 00 00 | AA BB | CC | FF FF FF FF | DD"));
    SerializerInput input(3, &stream);
    SerializerInput::Place outer, inner;
    ASSERT_TRUE(input.BeginReadSize(outer));
    ASSERT_TRUE(input.BeginReadSize(inner));
    EXPECT_EQ(input.ReadByte(), 0xAA);
    EXPECT_THROW(input.ReadInt16(), std::runtime_error);  // the record has one byte left
    input.SetPosition(outer);
    EXPECT_EQ(input.ReadByte(), 0xCC);
    EXPECT_FALSE(input.BeginReadSize(inner));
    input.FinishRead();
    EXPECT_EQ(stream.Position(), 15);
}

TEST(SerializerStreams, DamagedBytesAreRefused) {
    struct Case {
        const char* bytes;
        void (*read)(SerializerInput&);
        const char* message;
    } cases[] = {
        {"80 80 80 80 80", [](auto& i) { i.Read7BitEncodedInt(); }, "WTF"},
        {"01 02 03", [](auto& i) { i.ReadInt(); }, "Trying to read pass the stream!"},
        {"FF FF FF FF 0F 61 00",
         [](auto& i) {
             std::string text;
             i.ReadString(text);
         },
         "Trying to read pass the stream!"},
        {"FE FF FF FF 00",
         [](auto& i) {
             SerializerInput::Place end;
             i.BeginReadSize(end);
         },
         "Trying to read pass the stream!"},
        {"02 00 00 00 00",
         [](auto& i) {
             SerializerInput::Place end;
             i.BeginReadSize(end);
         },
         "Trying to read pass the stream!"},
        {"FF FF FF FF 07 00", [](auto& i) { i.ReadCount(); }, "Trying to read pass the stream!"},
        {"00", [](auto& i) { i.Skip(-1); }, "Skip needs to be positive!"},
        {"00", [](auto& i) { i.Skip(2); }, "Trying to read pass the stream!"},
    };
    for (const Case& c : cases) {
        MemoryStream stream(FromHex(c.bytes));
        SerializerInput input(8, &stream);
        try {
            c.read(input);
            ADD_FAILURE() << c.bytes;
        } catch (const std::runtime_error& error) {
            EXPECT_STREQ(error.what(), c.message);
        }
        EXPECT_LT(input.Capacity(), 100u);
    }
}
