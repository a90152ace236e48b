/*
 * Checks the Java network and cipher helpers against a local server and against fixed cipher
 * results. A request goes through the bridge into Java, and its answer comes back as a callback
 * that lands in nativeCalls while the app steps its frames. The fixture clears that list before
 * each test, and nextCall steps until something is in it. Fetching bytes and the ciphers return
 * their result directly and need no frames.
 */
#include "platform/android/AndroidHost.h"
#include "platform/android/Crypto.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/runtime/Director.h"
#include "server/StandInServer.h"
#include "tests/platform/android/Bridge.h"
#include "tests/support/AppBox.h"

using engine::AndroidHost;
using testing::ElementsAre;
using Answer = StandInServer::Answer;

namespace {

// The JNI signature of a method that takes two strings and returns nothing; postJson and
// downloadImage share it.
constexpr const char* kTwoTexts = "(Ljava/lang/String;Ljava/lang/String;)V";

class NetworkTest : public testing::Test {
protected:
    AppBox app;
    StandInServer server;
    AndroidHost& host = AndroidHost::getInstance();

    void SetUp() override {
        nativeCalls().clear();
        // Short limits let the stalled answer below fail after a fraction of a second.
        host.settings().stallTimeout = host.settings().postStallTimeout = 0.2;
    }

    void post(const std::string& path, const std::string& body = "{}") {
        bridge<void>("NetworkHelper", "postJson", kTwoTexts, server.url(path), body);
    }
    // Returns the first recorded call and drops the rest of the list with it. If none comes, the
    // expectation fails and the result is an empty text.
    std::string nextCall() {
        EXPECT_TRUE(app.stepUntil([] { return !nativeCalls().empty(); }));
        std::string call = nativeCalls().empty() ? "" : nativeCalls().front();
        nativeCalls().clear();
        return call;
    }
};

TEST_F(NetworkTest, EachPostHasOneAnswerInALaterFrame) {
    server.answer("/ok", Answer("{\"name\":\"名\"}"));
    server.answer("/empty", Answer("", 204));
    server.answer("/error", Answer("page", 500));
    server.answer("/moved", Answer("", 302));
    server.answer("/stall", Answer::broken(Answer::Fault::stall));
    server.answer("/half", Answer::broken(Answer::Fault::half));
    server.answer("/closed", Answer::broken(Answer::Fault::close));
    // One byte more than 64 MiB, 67108865 in all, which has to end as a failure.
    server.answer("/endless", Answer(std::string((64 << 20) + 1, ' ')));
    struct Case {
        const char *path, *call;
    };
    // The last three cases fix only the start of the text, because the reason after the bracket is
    // left open.
    for (const Case& c : std::initializer_list<Case>{{"/ok", "success({\"name\":\"名\"})"},
                                                     {"/empty", "success()"},
                                                     {"/error", "failure(status 500)"},
                                                     {"/moved", "failure(status 302)"},
                                                     {"/stall", "failure(no data arrives)"},
                                                     {"/half", "failure("},
                                                     {"/closed", "failure("},
                                                     {"/endless", "failure("}}) {
        post(c.path);
        // The answer may not come from inside postJson itself, only from a frame stepped
        // afterwards.
        EXPECT_TRUE(nativeCalls().empty()) << c.path;
        EXPECT_THAT(nextCall(), testing::StartsWith(c.call)) << c.path;
    }
    // Five more frames give a second answer to any of the posts the chance to show itself.
    app.step(5);
    EXPECT_TRUE(nativeCalls().empty());
    EXPECT_TRUE(AppBox::logged("/stall: no data arrives"));
}

TEST_F(NetworkTest, PostSendsJson) {
    std::string body(300000, 'x');
    post("/any", body);
    // The outcome does not matter here; waiting for it makes sure the server has the request
    // before it is looked at.
    nextCall();
    ASSERT_EQ(server.requests().size(), 1u);
    StandInServer::Request request = server.requests()[0];
    EXPECT_EQ(request.method, "POST");
    EXPECT_EQ(request.headers["content-type"], "application/json");
    // A plain comparison keeps a failure from printing two bodies of 300000 characters.
    EXPECT_TRUE(request.body == body);
}

TEST_F(NetworkTest, NoServerAndForeignSchemesFail) {
    bridge<void>("NetworkHelper", "postJson", kTwoTexts, "http://127.0.0.1:1/", "{}");
    EXPECT_THAT(nextCall(), testing::StartsWith("failure("));
    // The file really exists, so a null result shows that the scheme is refused and not that the
    // file is missing.
    std::string path = app.write("secret.txt", "secret");
    EXPECT_TRUE(
        bridge<Bytes>("NetworkHelper", "getContentsFromURL", "(Ljava/lang/String;)[B", "file://" + path)
            .isNull);
}

TEST_F(NetworkTest, FetchesBytes) {
    // The explicit length keeps the zero byte; without it the text would end after "a".
    server.answer("/file", Answer(std::string("a\0b", 3)));
    server.answer("/empty", Answer(""));
    server.answer("/error", Answer("page", 404));
    Answer moved("", 301);
    moved.headers["Location"] = "/file";
    server.answer("/moved", moved);
    auto get = [&](const char* path) {
        return bridge<Bytes>("NetworkHelper", "getContentsFromURL", "(Ljava/lang/String;)[B",
                             server.url(path));
    };
    EXPECT_EQ(get("/file").bytes, std::string("a\0b", 3));
    EXPECT_EQ(get("/moved").bytes, std::string("a\0b", 3));
    // An empty answer is an empty array, while an error is null, so the caller can tell them
    // apart.
    EXPECT_FALSE(get("/empty").isNull);
    EXPECT_TRUE(get("/error").isNull);
}

TEST_F(NetworkTest, AnErrorPageIsNoPicture) {
    // The first request gets the error page and the second the picture.
    server.answer("/a.png", {Answer("page", 503), Answer("picture")});
    // Nothing in this test makes the folders images/deep, so the download has to.
    std::string path = app.dataFolder() + "images/deep/a.png";
    auto download = [&] {
        bridge<void>("NetworkHelper", "downloadImage", kTwoTexts, server.url("/a.png"), path);
    };
    download();
    EXPECT_EQ(nextCall(), "image(no)");
    EXPECT_FALSE(engine::Files::exists(path));
    download();
    EXPECT_EQ(nextCall(), "image(yes)");
    EXPECT_EQ(engine::Files::readBytes(path), "picture");
}

TEST_F(NetworkTest, AnswersKeepToFrameTime) {
    server.answer("/slow", Answer::late(0.05, "{}"));
    post("/slow");
    // The moment is counted in frames: nothing after 17, exactly one answer after 19.
    app.step(17);
    EXPECT_TRUE(nativeCalls().empty());
    app.step(2);  // however long the server takes
    EXPECT_THAT(nativeCalls(), ElementsAre("success({})"));
}

TEST_F(NetworkTest, NoAnswerArrivesAfterTheEnd) {
    post("/any");
    host.end();
    app.step(30);
    EXPECT_TRUE(nativeCalls().empty());
}

TEST(CryptoTest, KnownVectors) {
    using namespace engine;
    EXPECT_EQ(md5Hex("message digest"), "f96b697d7cb7938d525a2f31aaf161d0");
    EXPECT_EQ(hmacSha256Hex("what do ya want for nothing?", "Jefe"),
              "5bdcc146bf60754e6a042426089575c75a003f089d2739839dec58b964ec3843");
    // The key becomes the bytes 0 to 31 and the block 0x00, 0x11 and so on up to 0xff, as 15 *
    // 0x11 is 255.
    std::string key, block;
    for (int i = 0; i < 32; ++i) key += static_cast<char>(i);
    for (int i = 0; i < 16; ++i) block += static_cast<char>(i * 0x11);
    const std::string cipher = "\x8e\xa2\xb7\xca\x51\x67\x45\xbf\xea\xfc\x49\x90\x4b\x49\x60\x89";
    for (AesMode mode : {AesMode::ecb, AesMode::cbc}) {
        std::string encrypted = aesEncrypt(mode, key, block);
        // Both modes must give the same first block, which holds for CBC only when it starts from
        // an all-zero vector. The result is longer than the block because of the padding.
        EXPECT_EQ(encrypted.substr(0, 16), cipher);
        EXPECT_EQ(aesDecrypt(mode, key, encrypted), block);
        // Twenty bytes are no whole number of 16-byte blocks, so the result is empty, just as with
        // a wrong key.
        EXPECT_EQ(aesDecrypt(mode, key, encrypted.substr(0, 20)), "");
        EXPECT_EQ(aesDecrypt(mode, "another key", encrypted), "");
    }
}

// Keys of 16 bytes are filled up with zeros; the archives of master data hold zero bytes.
TEST_F(NetworkTest, CiphersWorkThroughTheBridge) {
    // The length is given because of the zero bytes; the last one also shows that removing the
    // padding leaves the data's own zeros alone.
    const std::string plain("PK\0\1\0", 5), key = "0123456789abcdef";
    // Here the key is filled up to 32 bytes by hand, while the bridge gets the bare 16 and must
    // arrive at the same key.
    Bytes cipher{engine::aesEncrypt(engine::AesMode::cbc, key + std::string(16, '\0'), plain)};
    EXPECT_EQ(bridge<Bytes>("CryptoHelper", "decryptAESCBC", "([B[B)[B", Bytes{key}, cipher).bytes, plain);
    // Four bytes are padded to one block of 16, and base64 turns 16 bytes into 6 groups of 4
    // characters, which makes 24.
    EXPECT_EQ(bridge<std::string>("CryptoHelper", "encryptAES256ECB", "([B[B)Ljava/lang/String;", Bytes{key},
                                  Bytes{"text"})
                  .size(),
              24u);
}

}  // namespace
