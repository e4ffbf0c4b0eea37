// Frames and sockets, with malformed messages and untrusted servers.
#include <gmock/gmock.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <asio.hpp>
#include <asio/ssl.hpp>
#include <filesystem>
#include <thread>

#include "game/Network/PacketCmd.h"
#include "game/Network/packet/mail.h"
#include "game/Network/packet/shop.h"
#include "game/serverDB/mail.h"
#include "tests/folder.h"
#include "tests/log.h"
#include "tests/online.h"

using testing::HasSubstr;

TEST(Frames, AreReassembledFromPiecesOfAnySize) {
    std::string bytes = encodeFrame({1, 4, 0, 0, "[1]"}) +
                        encodeFrame({3, 10, 2, 7, std::string(70000, 'x')}) + encodeFrame({3, 11, 0, 0, ""});
    for (std::size_t step : {std::size_t(1), std::size_t(19), std::size_t(4096), bytes.size()}) {
        FrameReader reader;
        std::vector<Frame> frames;
        for (std::size_t at = 0; at < bytes.size(); at += step) {
            reader.feed(std::string_view(bytes).substr(at, step));
            while (auto frame = reader.next()) frames.push_back(std::move(*frame));
        }
        ASSERT_EQ(frames.size(), 3u);
        EXPECT_EQ(frames[0].data, "[1]");
        EXPECT_EQ(frames[1].data.size(), 70000u);
        EXPECT_EQ(frames[1].more, 2);
        EXPECT_EQ(frames[2].id, 11);
    }
    FrameReader reader;
    reader.feed("\xff\xff\xff\xff more than there is memory");
    EXPECT_FALSE(reader.next());
    EXPECT_TRUE(reader.broken());
}

TEST_F(Online, MalformedAndUnexpectedMessagesAreIgnored) {
    enter();
    auto mails = server_mailDB->size();
    auto send = [&](int type, int id, int more, std::string body) {
        server->sendRaw(encodeFrame({type, id, more, 0, std::move(body)}));
        settle();
    };
    send(TYPE_MS_C, MS_C_MAIL_GET_FULL, 0, std::string(1000000, '['));
    send(TYPE_MS_C, MS_C_MAIL_GET_FULL, 0, "[1,[[1,2");
    send(TYPE_MS_C, MS_C_MAIL_GET_FULL, 0, "{\"a\":[1]}");
    send(TYPE_MS_C, MS_C_MAIL_GET_FULL, 0, "[1,{}]");
    for (int type : {-1, 0, 2, 9, 1 << 30}) send(type, 99999, 0, "[1]");
    send(TYPE_GS_C, GS_C_LOGIN_RETURN, 0, "[1,99,0,0,\"stolen\",1]"); // a login reply without a request
    EXPECT_NE(session->packets.token, "stolen");
    EXPECT_EQ(server_mailDB->size(), mails);
    // A message that exceeds the size limit is dropped, and its end is not taken for a new message.
    for (int i = 0; i < 17; ++i) send(TYPE_MS_C, MS_C_MAIL_GET_FULL, 1, std::string(1 << 20, ' '));
    send(TYPE_MS_C, MS_C_MAIL_GET_FULL, 0, "[1,[]]");
    EXPECT_EQ(server_mailDB->size(), mails);
    EXPECT_EQ(screens.scene, "city");

    // An incomplete message is dropped with its connection.
    send(TYPE_MS_C, MS_C_MAIL_GET_FULL, 1, "[1,[[7,1,1,0,0,0,\"half");
    server->sendRaw("\xff\xff\xff\xff, no frame at all");
    settle();
    int updates = 0, answered = 0;
    auto listening = server_mailDB.changed.listen([&](Change) { ++updates; });
    pass(1.1);
    EXPECT_EQ(updates, 1) << "after the reconnect, the list is requested again";
    Packet_GetMailList.ask(life, {}, [&](ReplyId) { ++answered; });
    settle();
    EXPECT_EQ(answered, 1);
    EXPECT_EQ(server_mailDB->size(), mails);
}

TEST_F(Online, TheNetworkCanBeResetInAReplyCallback) {
    enter();
    int answered = 0;
    Life first, second;
    server->hold();
    Packet_GetMailList.ask(first, {}, [&](ReplyId) {
        ++answered;
        session->network.ResetNetWork();
    });
    Packet_GetShopList.ask(second, {ShopType::Mall}, [&] { ++answered; });
    settle();
    server->release();
    settle();
    EXPECT_EQ(answered, 1); // the second reply was lost with the connection
    EXPECT_FALSE(session->network.reconnecting());
}

namespace {

struct Certificate {
    EVP_PKEY* key = EVP_EC_gen("P-256");
    X509* x509 = X509_new();

    explicit Certificate(const char* host, long lasts = 3600) {
        X509_set_version(x509, 2);
        ASN1_INTEGER_set(X509_get_serialNumber(x509), 1);
        X509_gmtime_adj(X509_getm_notBefore(x509), -3600);
        X509_gmtime_adj(X509_getm_notAfter(x509), lasts);
        X509_set_pubkey(x509, key);
        X509_set_issuer_name(x509, X509_get_subject_name(x509));
        X509_EXTENSION* name = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, host);
        X509_add_ext(x509, name, -1);
        X509_EXTENSION_free(name);
        X509_sign(x509, key, EVP_sha256());
    }
    ~Certificate() {
        X509_free(x509);
        EVP_PKEY_free(key);
    }
    void write(const std::filesystem::path& file) const {
        FILE* out = std::fopen(file.c_str(), "w");
        PEM_write_X509(out, x509);
        std::fclose(out);
    }
};

/// Connects to a server with this certificate. If it is trusted, returns the name that the client requested
/// in its TLS handshake, or "no name" for an address. Otherwise returns the log.
std::string connectTo(const Certificate& certificate, const std::string& trusted,
                      const std::string& host = "127.0.0.1", bool encryptLocal = true) {
    using asio::ip::tcp;
    asio::io_context context;
    asio::ssl::context tls(asio::ssl::context::tls_server);
    SSL_CTX_use_certificate(tls.native_handle(), certificate.x509);
    SSL_CTX_use_PrivateKey(tls.native_handle(), certificate.key);
    tcp::acceptor acceptor(context, tcp::endpoint(asio::ip::address_v4::loopback(), 0));
    asio::ssl::stream<tcp::socket> stream(context, tls);
    std::string hello;
    acceptor.async_accept(stream.lowest_layer(), [&](std::error_code) {
        stream.async_handshake(asio::ssl::stream_base::server, [&](std::error_code error) {
            if (error) return stream.lowest_layer().close();
            const char* name = SSL_get_servername(stream.native_handle(), TLSEXT_NAMETYPE_host_name);
            hello = encodeFrame({1, 1, 0, 0, name ? name : "no name"});
            asio::async_write(stream, asio::buffer(hello), [](std::error_code, std::size_t) {});
        });
    });
    Log log;
    auto sockets = openSockets({trusted, encryptLocal});
    std::string result;
    sockets->OnNetRecv = [&](const Frame& frame) { result = frame.data; };
    sockets->OnNetError = [&] { result = log.text(); };
    sockets->SendPack(sockets->CnnGS(host, acceptor.local_endpoint().port()), {0, 0, 0, 0, "[1]"});
    for (int i = 0; i < 5000 && result.empty(); ++i) {
        context.restart();
        if (!context.poll() & !sockets->UpNetWork())
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return result;
}

} // namespace

TEST(Sockets, AcceptOnlyTrustedMatchingAndValidCertificates) {
    Folder folder;
    auto file = (folder.path / "trusted.pem").string();
    Certificate ours("IP:127.0.0.1,IP:0.0.0.0,DNS:localhost"), elsewhere("DNS:gateway.example"),
        old("IP:127.0.0.1", -60);
    ours.write(file);
    EXPECT_EQ(connectTo(ours, file), "no name");
    EXPECT_EQ(connectTo(ours, file, "localhost"), "localhost");
    // This address reaches the same server but does not count as this machine, so the client uses TLS.
    EXPECT_EQ(connectTo(ours, file, "0.0.0.0", false), "no name");
    EXPECT_THAT(connectTo(ours, "missing.pem"), HasSubstr("cannot read the certificates in missing.pem"));
    EXPECT_THAT(connectTo(ours, ""), HasSubstr("self-signed certificate"));
    EXPECT_THAT(connectTo(Certificate("IP:127.0.0.1"), file), HasSubstr("rejected the certificate"));
    EXPECT_THAT(connectTo(ours, file, "127.0.0.1", false), HasSubstr("does it expect TLS?"));
    elsewhere.write(file);
    EXPECT_THAT(connectTo(elsewhere, file), HasSubstr("hostname mismatch"));
    old.write(file);
    EXPECT_THAT(connectTo(old, file), HasSubstr("certificate has expired"));
}
