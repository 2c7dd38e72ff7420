/*
 * Checks the plain data layer: pointer lists, binary reading and writing, random numbers, digests
 * and encrypted containers. The binary layout carries no tags, so fields are read back in the
 * order they were written. The container tests work through three static helpers: one wraps
 * content, one opens a container into an optional, and one makes the check byte agree again after
 * damage. Several tests pass damaged or cut input and expect a refusal or a defined remainder.
 */
#include "core/ChessFile.h"
#include "core/DList.h"
#include "core/DMemoryReader.h"
#include "core/DMemoryWriter.h"
#include "core/Geometry.h"
#include "core/HmRandGen.h"
#include "core/MD5Digest.h"
#include "core/SecretFile.h"
#include "tests/core/GameFiles.h"

namespace {

// Adds one to a counter of the test when destroyed. The counter is held by reference and must
// outlive the object.
struct Counted {
    explicit Counted(int& deaths) : deaths(deaths) {}
    ~Counted() { ++deaths; }
    int& deaths;
};

} // namespace

TEST(DList, DeletesWhatItOwnsOnce) {
    int deaths = 0;
    {
        DList<Counted> owning(true);
        for (int i = 0; i < 3; ++i) owning.addElement(new Counted(deaths));
        // An owning list deletes the element, so it has no pointer to hand back. Its destructor
        // deletes the other two, which takes the count from 1 to 3.
        EXPECT_EQ(owning.removeElementAt(1), nullptr);
        EXPECT_EQ(deaths, 1);
        EXPECT_EQ(owning.size(), 2);
    }
    EXPECT_EQ(deaths, 3);

    Counted item(deaths);
    DList<Counted> referring(false);
    referring.addElement(&item);
    EXPECT_EQ(referring.removeElementAt(0), &item);
    referring.addElement(&item);
    referring.removeAllElements();
    EXPECT_EQ(referring.size(), 0);
    EXPECT_EQ(deaths, 3);
}

TEST(DList, KeepsItsOrderAndGrows) {
    int values[12];
    DList<int> list(false);
    for (int i = 1; i < 4; ++i) list.addElement(&values[i]);
    EXPECT_EQ(list.insertElementAt(&values[0], 0), 4);
    for (int i = 0; i < 4; ++i) EXPECT_EQ(list.elementAt(i), &values[i]);
    EXPECT_EQ(list.indexOf(nullptr), -1);
    list.removeElement(&values[9]);
    for (int i = 4; i < 11; ++i) list.addElement(&values[i]);
    EXPECT_EQ(list.capacity, 21);
    EXPECT_EQ(list.indexOf(&values[10]), 10);
    // The later elements move down by one, so values[10] goes from index 10 to 9, and the slot
    // that falls free is set to null.
    list.removeElement(&values[0]);
    EXPECT_EQ(list.elementAt(9), &values[10]);
    EXPECT_EQ(list.items[10], nullptr);

    DList<int> wide(false);
    wide.realloc(50);
    EXPECT_EQ(wide.capacity, 50);
}

TEST(BinaryEncoding, WritesLittleEndianAndReadsItBack) {
    DMemoryWriter out;
    out.writeInt(1);
    out.writeShort(-2);
    out.writeChar(7);
    EXPECT_EQ(std::string(out.data, out.length), std::string("\x01\0\0\0\xFE\xFF\x07", 7));

    const int ints[] = {5, 6};
    out.writeSizeIntArray(ints, 2);
    out.writeDPoint({3, -4});
    out.writeString(std::string("a\0b", 3));
    out.writeMapInt({{3, 30}, {1, 10}});
    out.writeString("");
    // In order: 7 bytes from before, a count with two ints (12), a point (8), a length with three
    // characters (7), a count with two pairs (20), and a bare length for the empty string (4).
    EXPECT_EQ(out.length, 7 + 12 + 8 + 7 + 20 + 4);

    DMemoryReader in(out.data, out.length, false);
    int number = 0;
    short small = 0;
    char byte = 0;
    int array[3] = {9, 9, 9};
    DPoint point;
    std::string text = "old";
    std::map<int, int> map;
    EXPECT_TRUE(in.tryReadInt(number) && in.tryReadShort(small) && in.tryReadChar(byte));
    EXPECT_TRUE(in.tryReadSizeIntArray(array, 3) && in.tryReadDPoint(point));
    EXPECT_EQ(number + small + byte, 6);
    // The stored count is 2 but the array has room for 3. The slot left over is cleared, so the
    // sum is 560 and not 569.
    EXPECT_EQ(array[0] * 100 + array[1] * 10 + array[2], 560);
    EXPECT_EQ(point.y, -4);
    EXPECT_TRUE(in.tryReadString(text));
    // The text ends at its zero byte, yet all three stored bytes are passed over; otherwise the
    // map would be read from the wrong place.
    EXPECT_EQ(text, "a");
    EXPECT_TRUE(in.tryReadMapInt(map));
    EXPECT_EQ(map, (std::map<int, int>{{1, 10}, {3, 30}}));
    EXPECT_TRUE(in.tryReadString(text));
    EXPECT_EQ(text, "");
    EXPECT_TRUE(in.tryReadCharArray(&byte, 0));
    EXPECT_FALSE(in.tryReadChar(byte));
}

TEST(BinaryEncoding, GrowsByItsRule) {
    DMemoryWriter out;
    for (int i = 0; i < 10; ++i) out.writeInt(i);
    EXPECT_EQ(out.capacity, 81);
    out.writeString(std::string(1000, 'x'));
    EXPECT_EQ(out.capacity, 1045);
}

TEST(BinaryEncoding, RefusesWhatIsNotThere) {
    char three[] = {1, 0, 0};
    DMemoryReader shortData(three, 3, false);
    int number = 5;
    short small = 0;
    EXPECT_FALSE(shortData.tryReadInt(number));
    EXPECT_EQ(number, 5);
    EXPECT_EQ(shortData.position, 0);
    EXPECT_TRUE(shortData.tryReadShort(small));

    // Counts as damaged data may hold them.
    for (const int count : {-1, 3, 0x40000001, INT32_MAX}) {
        // Four bytes of count leave two of content. Four times 0x40000001 is 0x100000004, which 32
        // bits would cut to 4, and an array of 4 bytes would seem to fit the block.
        char block[6];
        std::memcpy(block, &count, 4);
        std::string text = "old";
        int ints[4];
        EXPECT_FALSE(DMemoryReader(block, 6, false).tryReadString(text)) << count;
        EXPECT_FALSE(DMemoryReader(block, 6, false).tryReadSizeIntArray(ints, 4)) << count;
        EXPECT_FALSE(DMemoryReader(block, 6, false).tryReadSizeString(block, 2)) << count;
        EXPECT_FALSE(DMemoryReader(block, 6, false).tryReadIntArray(ints, count)) << count;
        EXPECT_EQ(text, "old");
    }
}

TEST(BinaryEncoding, ADamagedMapCountEndsWithTheData) {
    int block[] = {INT32_MAX, 1, 10, 1, 20, 5};
    std::map<int, int> map;
    EXPECT_TRUE(DMemoryReader(reinterpret_cast<char*>(block), sizeof block, false).tryReadMapInt(map));
    // The second pair replaces the first under key 1, key 5 finds no value and gets 0, and reading
    // past the end leaves the pair 0, 0. The call still reports success.
    EXPECT_EQ(map, (std::map<int, int>{{0, 0}, {1, 20}, {5, 0}}));
}

TEST(HmRandGen, RepeatsABattle) {
    HmRandGen random(0);
    EXPECT_EQ(random.rand(), 0);
    EXPECT_EQ(random.rand(), 346);
    EXPECT_EQ(random.rand(), 130);
    // Seed 1 gives the numbers of seed 0 from the second one on.
    random.srand(1);
    EXPECT_EQ(random.rand(), 346);
    EXPECT_EQ(random.rand(), 130);
    EXPECT_EQ(random.rand(), 10982);
}

class Secrets : public GameFiles {
protected:
    static std::string wrap(const std::string& content) {
        SecretFile file;
        EXPECT_TRUE(file.setCodeSecret(1));
        int length = 0;
        char* block = file.encryptData(content.data(), static_cast<int>(content.size()), &length);
        const std::string result(block, length);
        ChessFree(block);
        return result;
    }

    // Null when refused. Reads from a block of exactly that size, so that a
    // sanitizer sees a step too far.
    static std::optional<std::string> open(const std::string& container) {
        // A std::string keeps a terminator behind its content, which would hide a read one byte
        // too far.
        const std::vector<char> exact(container.begin(), container.end());
        int length = 0;
        char* block = SecretFile().decryptData(exact.data(), static_cast<int>(exact.size()), &length);
        if (!block) return std::nullopt;
        const std::string result(block, length);
        ChessFree(block);
        return result;
    }

    static std::string withCheckByte(std::string container) {
        // The old check byte must not count in the sum, so it is cleared first. Afterwards the
        // exclusive or over the whole container is 0. The container needs at least 13 bytes.
        container[12] = 0;
        char sum = 0;
        for (const char byte : container) sum ^= byte;
        container[12] = sum;
        return container;
    }
};

TEST_F(Secrets, Md5KnowsTheStandardDigests) {
    const std::string salt = GameSettings::getInstance().getText("validateSalt");
    EXPECT_EQ(salt.size(), 7u);
    MD5Digest digest;
    EXPECT_EQ(digest.ToNETMD5(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(digest.ToNETMD5("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(digest.ToNETMD5("12345678901234567890123456789012345678901234567890123456789012345678901234567890"),
              "57edf4a22be3c955ac49da2e2107b67a");
    EXPECT_EQ(digest.ToMD5("abc"), digest.ToNETMD5(salt + "abc"));
    EXPECT_EQ(digest.ToMD5("abc"), digest.ToMD5("abc"));

    const std::string whole = digest.ToNETMD5(std::string(200, 'a'));
    digest.reset();
    // Pieces of 20 bytes do not line up with MD5 blocks of 64: the fourth piece, bytes 60 to 79,
    // is split between two blocks.
    for (int i = 0; i < 10; ++i) digest.update(std::string(20, 'a'));
    EXPECT_EQ(digest.toString(), whole);
    EXPECT_EQ(digest.toString(), whole);
}

TEST_F(Secrets, ContainersGiveBackWhatTheyHold) {
    std::string content;
    for (int size = 0; size <= 100; ++size) {
        const std::string container = wrap(content);
        // Besides the content there are 22 fixed bytes and 16 to 32 key bytes. Size 1 gives 22 +
        // 17 + 1 = 40.
        EXPECT_EQ(container.size(), 22 + 16 + size % 17 + content.size());
        EXPECT_EQ(open(container), content);
        EXPECT_EQ(wrap(content), container);
        content += static_cast<char>(size * 37);
    }
}

TEST_F(Secrets, ContainersHaveAFixedForm) {
    // Both keys are known here: one byte of content gives 17 key bytes, the first of
    // which is the content itself.
    const std::string key = "QpLwXvRtMnBcZsKd";
    // The number of key bytes, 17, is stored combined with all characters of the fixed key.
    char all = 17;
    for (const char byte : key) all ^= byte;
    const std::string container = wrap("A");
    EXPECT_EQ(container.substr(0, 12), std::string("QWM1\x01\0\0\0\x28\0\0\0", 12));
    EXPECT_EQ(container[13], all);
    EXPECT_EQ(container[14], 'A' ^ 17 ^ 'Q');
    EXPECT_EQ(container[15], 17 ^ 'p');
    // The content length 1 takes four bytes, each combined with a key byte and a character of the
    // fixed key. The key bytes after the first are 0 here, so 'p', 'L' and 'w' show through.
    EXPECT_EQ(container.substr(31, 4), (std::string{1 ^ 'A' ^ 'Q', 'p', 'L', 'w'}));
    EXPECT_EQ(container.substr(35, 4), container.substr(31, 4));
    // The content 'A' and the key byte 'A' cancel out, which leaves 'Q'.
    EXPECT_EQ(container[39], 'Q');
}

TEST_F(Secrets, DamagedContainersAreRefused) {
    const std::string sound = wrap("some content of a file");
    for (size_t i = 0; i < sound.size(); ++i) {
        std::string damaged = sound;
        // One flipped bit upsets the exclusive or wherever it falls. The first 43 bytes, 22 fixed
        // and 21 for the key, are then tried with a matching check byte, where either answer is
        // accepted.
        damaged[i] ^= 0x20;
        EXPECT_FALSE(open(damaged)) << i;
        // With the check byte made to agree again, nothing may be read outside.
        if (i < 22 + 21) open(withCheckByte(damaged));
    }
    // Cuts below 13 bytes are tried as 13, since withCheckByte writes at index 12.
    for (size_t size = 0; size < sound.size(); ++size)
        EXPECT_FALSE(open(withCheckByte(sound.substr(0, std::max<size_t>(size, 13))))) << size;

    std::string otherKey = sound;
    otherKey[4] = 2;
    EXPECT_FALSE(open(withCheckByte(otherKey)));
    std::string otherTotal = sound;
    otherTotal[8] += 1;
    EXPECT_FALSE(open(withCheckByte(otherTotal)));
    EXPECT_FALSE(open("{\"plain\": \"a text that is long enough to be a container\"}"));
}
