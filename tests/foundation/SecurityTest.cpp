/*
 * Tests the security helpers from the bottom up: hex text, digests, signatures and encryption
 * first, then the file cache and the picture loader built on such signatures. Known inputs with
 * fixed results pin the exact formats, because stored files and signatures must stay readable. The
 * file tests damage or interrupt what was saved and check that loading returns either intact
 * content or nothing. Keys are mostly passed as Base64, while digests appear as hex or Base64
 * depending on the class.
 */
#include "engine/device/Files.h"
#include "foundation/security/AesCrypto.h"
#include "foundation/security/HashValidator.h"
#include "foundation/security/HexString.h"
#include "foundation/security/HmacSha256.h"
#include "foundation/security/RsaSignature.h"
#include "foundation/security/SafeCaching.h"
#include "foundation/security/SecuritySettings.h"
#include "foundation/security/SecurityUtils.h"
#include "support/EngineTest.h"
#include "support/Publisher.h"
#include "support/TemporaryFolder.h"

#include <csignal>
#include <sys/resource.h>

namespace {

using namespace Quenlow::Security::Scripts;
using CryptographicSignature::RsaSignature;
using CryptographicSignature::HmacSha256Signature::HmacSha256;
using CryptographicSignature::RSASignature::RsaParametersConverter;
using Encryption::AesCrypto::AesCrypto;
using Engine::BytesOf;
using Engine::TextOf;
using Hash::HashAlgorithm;
using Quenlow::Zimbary::Gameplay::Utils::HashValidator;
using Quenlow::Zimbary::Gameplay::Utils::SecuritySettings;
using Quenlow::Zimbary::Gameplay::Utils::Security::SecurityUtils;
using testing::ElementsAre;
using Utils::Cache::SafeCaching;
using Utils::Convert::HexString;

constexpr auto DigestOfAbc = "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad";

TEST(HexString, WritesTwoDigitsForEachByteAndReadsEitherCase) {
    EXPECT_EQ(HexString::ToHexString({}), "");
    EXPECT_EQ(HexString::ToHexString(Engine::Bytes{10, 255, 0}), "0aff00");
    EXPECT_EQ(HexString::ToByteArray("0aFf00"), (Engine::Bytes{10, 255, 0}));
    // Odd lengths and foreign characters are refused. "-1" and " 1" have the right length, but a
    // general number parser would accept the sign or the blank.
    for (const char* text : {"0", "0af", "0g", "-1", " 1"})
        EXPECT_THROW((void)HexString::ToByteArray(text), Engine::FormatError) << text;
}

TEST(HashValidator, AcceptsTheDigestInEitherCase) {
    EXPECT_TRUE(HashValidator::Checksum(DigestOfAbc, "abc", HashAlgorithm::Sha256));
    EXPECT_TRUE(HashValidator::Checksum("BA7816BF8F01CFEA414140DE5DAE2223B00361A396177A9CB410FF61F20015AD",
        BytesOf("abc"), HashAlgorithm::Sha256));
    EXPECT_FALSE(HashValidator::Checksum(DigestOfAbc, "abd", HashAlgorithm::Sha256));
    // A missing digest is a mismatch and not an error, whatever the content.
    EXPECT_FALSE(HashValidator::Checksum(std::nullopt, "", HashAlgorithm::Sha256));
}

TEST(HmacSha256, SignsAsTheStandardSays) {
    // The key is given as Base64 and decoded before use. Key and content are a published test case
    // for HMAC-SHA-256.
    const HmacSha256 signer(Engine::ToBase64(BytesOf("Jefe")));
    const auto content = BytesOf("what do ya want for nothing?");
    const std::string signature = signer.Sign(content);
    EXPECT_EQ(HexString::ToHexString(Engine::FromBase64(signature)),
        "5bdcc146bf60754e6a042426089575c75a003f089d2739839dec58b964ec3843");
    EXPECT_TRUE(signer.Verify(content, signature));
    // Without its first character the signature has 43 characters instead of 44; Verify() answers
    // false and does not throw.
    EXPECT_FALSE(signer.Verify(content, signature.substr(1)));
    EXPECT_FALSE(signer.Verify(BytesOf("what"), signature));
    EXPECT_THROW((void)HmacSha256("no Base64!").Sign(content), Engine::FormatError);
}

TEST(RsaSignature, AcceptsOnlyTheOwnersSignatureOfTheDigest) {
    const Publisher publisher;
    const Publisher stranger;
    // VerifyHash() takes the raw digest as Base64, so the hex text has to be converted first.
    const std::string digest = Engine::ToBase64(HexString::ToByteArray(DigestOfAbc));
    const auto isSigned = [&](const std::string& key, const std::string& hash, const std::string& signature) {
        return RsaSignature(RsaParametersConverter::ToRsaParameters(key), HashAlgorithm::Sha256)
            .VerifyHash(hash, signature);
    };
    EXPECT_TRUE(isSigned(publisher.PublicKey(), digest, publisher.Sign("abc")));
    // A genuine signature by the right owner, but of another text.
    EXPECT_FALSE(isSigned(publisher.PublicKey(), digest, publisher.Sign("abd")));
    EXPECT_FALSE(isSigned(publisher.PublicKey(), digest, stranger.Sign("abc")));
    EXPECT_FALSE(isSigned(publisher.PublicKey(), "", publisher.Sign("abc")));
    EXPECT_FALSE(isSigned(publisher.PublicKey(), digest, ""));
    // An empty signature is merely wrong, but text that is not Base64 throws.
    EXPECT_THROW((void)isSigned(publisher.PublicKey(), digest, "*"), Engine::FormatError);
    // Unusable keys throw instead of answering false; the last one has a modulus but no exponent.
    for (const char* key : {"", "no XML", "<RSAKeyValue><Modulus>AQAB</Modulus></RSAKeyValue>"})
        EXPECT_THROW((void)isSigned(key, digest, publisher.Sign("abc")), Engine::FormatError) << key;
}

using AesCryptoTest = EngineTest;

TEST_F(AesCryptoTest, StoresTextsInTheFormThatOlderFilesHave) {
    const std::string text = "Grüße, 世界";
    const std::string& key = Engine::Part<SecuritySettings>().CacheEncryptionKey;
    const auto encrypted = AesCrypto().Encrypt(text, key);
    ASSERT_TRUE(encrypted);
    // The text takes 15 bytes in UTF-8, and one byte of padding fills the block of 16, hence 32
    // hex digits. A different result here would mean that files already stored can no longer be
    // read.
    EXPECT_EQ(HexString::ToHexString(*encrypted), "bbca11981279a4748b4042c79da11eb5");
    EXPECT_EQ(AesCrypto().Decrypt(*encrypted, key), text);
}

TEST_F(AesCryptoTest, LogsFailuresAndReturnsNothing) {
    Engine::Log::SetPrinted(false);
    // 32 characters make a valid AES-256 key, so the failures with this key come from the texts.
    const std::string key(32, 'k');
    EXPECT_FALSE(AesCrypto().Encrypt("", key));
    EXPECT_FALSE(AesCrypto().Encrypt("text", "a key of a wrong length"));
    // Encrypt() signals failure with an empty optional, Decrypt() with an empty string.
    EXPECT_EQ(AesCrypto().Decrypt({}, key), "");
    // 14 bytes, while AES works on blocks of 16.
    EXPECT_EQ(AesCrypto().Decrypt(BytesOf("no whole block"), key), "");
    const std::vector<std::string> logged = Logged(Engine::LogLevel::Info);
    EXPECT_THAT(
        logged, ElementsAre("Error: Value cannot be null. (Parameter 'plainText')",
                    testing::StartsWith("Error: "), "Error: Value cannot be null. (Parameter 'cipherText')",
                    "Error: Padding is invalid and cannot be removed."));
    // The messages must not reveal the key that was passed in.
    EXPECT_THAT(logged, testing::Each(testing::Not(testing::HasSubstr("a key of"))));
}

// As long as this exists no file can grow beyond its limit, as on a disk that is nearly full.
class NearlyFullDisk {
public:
    explicit NearlyFullDisk(rlim_t largestFile) {
        getrlimit(RLIMIT_FSIZE, &_usual);
        // Only the soft limit is lowered. The hard limit stays, because an ordinary process could
        // not raise it again afterwards. The limit holds for the whole process, not just for the
        // files under test.
        const rlimit limit = {largestFile, _usual.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
    }

    ~NearlyFullDisk() {
        // The limit is lifted before the old handler returns, so that no signal can reach that
        // handler in between.
        setrlimit(RLIMIT_FSIZE, &_usual);
        std::signal(SIGXFSZ, _handler);
    }

private:
    rlimit _usual;
    // Exceeding the limit raises SIGXFSZ, which would end the process; when it is ignored, the
    // write fails with an error instead. As a member initializer this runs before the constructor
    // lowers the limit.
    void (*_handler)(int) = std::signal(SIGXFSZ, SIG_IGN);
};

class SafeCachingTest : public EngineTest {
protected:
    void Save(std::string_view content) { SafeCaching::Save(BytesOf(content), Key, ContentFile, SideFile); }

    // "nothing" stands for an empty result, so no test should save that word as content.
    std::string Load(const std::string& key = Key) {
        const auto content = SafeCaching::Load(key, ContentFile, SideFile);
        return content ? std::string(TextOf(*content)) : "nothing";
    }

    // Static because a default argument, as in Load(), cannot use an ordinary member.
    static inline const std::string Key = Engine::ToBase64(BytesOf("a key of the test"));
    // Must be declared before the two paths, since members are initialized in this order and the
    // paths are built from it.
    const TemporaryFolder Temporary;
    const std::filesystem::path ContentFile = Temporary.Path() / "content.json";
    const std::filesystem::path SideFile = Temporary.Path() / "hashcontent";
};

TEST_F(SafeCachingTest, LoadsOnlyUnchangedFiles) {
    EXPECT_EQ(Load(), "nothing");
    Save("content");
    EXPECT_EQ(Load(), "content");
    EXPECT_EQ(Load(Engine::ToBase64(BytesOf("another key"))), "nothing");
    EXPECT_EQ(Load(""), "nothing");

    const Engine::Bytes signature = Engine::ReadFile(SideFile);
    // The side file holds the 32 raw bytes of the signature, not its 64 hex digits.
    EXPECT_EQ(signature.size(), 32u);
    Engine::WriteTextFile(ContentFile, "Content");
    EXPECT_EQ(Load(), "nothing");
    // Restoring the same bytes is enough: the signature covers the content and not the time of
    // writing.
    Engine::WriteTextFile(ContentFile, "content");
    EXPECT_EQ(Load(), "content");
    std::filesystem::remove(SideFile);
    EXPECT_EQ(Load(), "nothing");
}

TEST_F(SafeCachingTest, AFullDiskLeavesTheLastGoodCopy) {
    Save("good");
    {
        // The content of 1000 bytes does not fit, so the save fails before the good copy may be
        // touched.
        const NearlyFullDisk disk(100);
        EXPECT_THROW(Save(std::string(1000, 'x')), Engine::IoError);
    }
    EXPECT_EQ(Load(), "good");
    {
        // Now the three bytes of content fit, but the signature of 32 does not. This failure must
        // not leave new content beside an old signature.
        const NearlyFullDisk disk(10);
        EXPECT_THROW(Save("new"), Engine::IoError);
    }
    EXPECT_EQ(Load(), "good");
}

TEST_F(SafeCachingTest, FinishesASaveThatWasCutShort) {
    const std::filesystem::path pending = SideFile.string() + ".new";
    // Rebuilds the state just before the last step of a save: the new content is in place, its
    // signature still waits in the ".new" file, and the side file belongs to the old content.
    const auto cutShort = [&] {
        Save("old");
        const Engine::Bytes oldSignature = Engine::ReadFile(SideFile);
        Save("new");
        std::filesystem::rename(SideFile, pending);
        Engine::WriteFile(SideFile, oldSignature);
    };
    cutShort();
    // Load() finds that the waiting signature fits the content and moves it into place, so the
    // second load no longer needs it.
    EXPECT_EQ(Load(), "new");
    EXPECT_FALSE(std::filesystem::exists(pending));
    EXPECT_EQ(Load(), "new");

    // A further save that fails does not lose it either.
    cutShort();
    const NearlyFullDisk disk(100);
    // The failing save must not destroy the waiting signature, which is the only one that fits the
    // current content.
    EXPECT_THROW(Save(std::string(1000, 'x')), Engine::IoError);
    EXPECT_EQ(Load(), "new");
}

using SecurityUtilsTest = EngineTest;

TEST_F(SecurityUtilsTest, ScramblingTwiceGivesTheKeyBack) {
    for (const char* text : {"a key that is longer than the scrambler", "Grüße, 世界 🙂"}) {
        const std::string key = Engine::ToBase64(BytesOf(text));
        const std::string scrambled = SecurityUtils::EncryptDecrypt(key);
        // Without this check a function that returned its input unchanged would pass the next one.
        EXPECT_NE(scrambled, key);
        EXPECT_EQ(SecurityUtils::EncryptDecrypt(scrambled), key);
    }
    EXPECT_EQ(SecurityUtils::EncryptDecrypt(""), "");
}

TEST_F(SecurityUtilsTest, SignsWithTheUnscrambledKey) {
    // HMACSHA256() unscrambles its key itself, so the test scrambles it first. The result matches
    // that of the HmacSha256 test, but as hex instead of Base64.
    const std::string key = SecurityUtils::EncryptDecrypt(Engine::ToBase64(BytesOf("Jefe")));
    EXPECT_EQ(SecurityUtils::HMACSHA256(BytesOf("what do ya want for nothing?"), key),
        "5bdcc146bf60754e6a042426089575c75a003f089d2739839dec58b964ec3843");
}

TEST_F(SecurityUtilsTest, LoadsOnlyThePictureThatWasStored) {
    Engine::Log::SetPrinted(false);
    const std::string key = Engine::ToBase64(BytesOf("a key"));
    const std::string path = Engine::DataFolder() + "/thumb.png";
    const Engine::Bytes picture = Engine::Image(3, 2).EncodePng();
    const std::string signature = SecurityUtils::HMACSHA256(picture, key);
    EXPECT_FALSE(SecurityUtils::SecureLoadPNG(path, signature, key));

    Engine::WriteFile(path, picture);
    EXPECT_EQ(SecurityUtils::SecureLoadPNG(path, signature, key)->Size(), Engine::Vector2(3, 2));
    EXPECT_FALSE(SecurityUtils::SecureLoadPNG(path, std::nullopt, key));
    EXPECT_FALSE(SecurityUtils::SecureLoadPNG(path, signature, ""));
    // A missing file, signature or key gives no picture but is not logged as an error; only a
    // mismatch is.
    EXPECT_THAT(Logged(Engine::LogLevel::Error), ElementsAre());

    std::string upperCase = signature;
    std::ranges::transform(upperCase, upperCase.begin(), [](char c) { return std::toupper(c); });
    // Unlike HashValidator, this comparison is case-sensitive and expects lower-case hex.
    EXPECT_FALSE(SecurityUtils::SecureLoadPNG(path, upperCase, key));
    EXPECT_THAT(Logged(Engine::LogLevel::Error), ElementsAre("Saved thumbnail hash does not match."));
}

}
