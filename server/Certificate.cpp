/*
 * Loads the server's certificate from a folder, and first creates a self-signed one with a new key
 * if the file is missing. `In` reads the file back even after creating it, so new and existing
 * certificates take the same path to their fingerprint. OpenSSL's objects are held by owning
 * pointers, and `Check` turns failures into exceptions.
 */
#include "server/Certificate.h"

#include "services/realtime/protocol/Fingerprint.h"

#include <fcntl.h>
#include <memory>
#include <openssl/pem.h>

namespace server {
namespace {

constexpr long lifetimeSeconds = 20L * 365 * 24 * 3600;

// `unique_ptr` doesn't call its deleter for null, so the result of a failed call can be stored
// first and checked afterwards.
template <class T, auto release> using Owned = std::unique_ptr<T, decltype([](T* owned) { release(owned); })>;
using File = Owned<BIO, BIO_free>;

void Check(bool succeeded, const std::string& what) {
    if (!succeeded) throw std::runtime_error("Can't " + what);
}

File CreateFile(const std::filesystem::path& path, mode_t mode) {
    const int descriptor = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, mode);
    Check(descriptor >= 0, "write " + path.string());
    // `BIO_CLOSE` hands the descriptor over to the BIO, which closes it when it is freed.
    return File(BIO_new_fd(descriptor, BIO_CLOSE));
}

void Make(const Certificate& files) {
    const Owned<EVP_PKEY, EVP_PKEY_free> key(EVP_EC_gen("P-256"));
    const Owned<X509, X509_free> made(X509_new());
    Check(key && made, "create a key");
    X509_set_version(made.get(), X509_VERSION_3);
    ASN1_INTEGER_set(X509_get_serialNumber(made.get()), 1);
    X509_gmtime_adj(X509_getm_notBefore(made.get()), 0);
    X509_gmtime_adj(X509_getm_notAfter(made.get()), lifetimeSeconds);
    X509_NAME* name = X509_get_subject_name(made.get());
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("korvane-server"), -1,
                               -1, 0);
    // The issuer equals the subject, and the key below signs its own certificate: that makes it
    // self-signed.
    X509_set_issuer_name(made.get(), name);
    X509_set_pubkey(made.get(), key.get());
    // The signature covers the fields set above, so signing has to come after them.
    Check(X509_sign(made.get(), key.get(), EVP_sha256()) > 0, "sign the certificate");

    // Write the certificate last, so that its key always exists, too. Rename it once it is whole: a server that was
    // interrupted creates both again.
    Check(PEM_write_bio_PrivateKey(CreateFile(files.keyFile, 0600).get(), key.get(), nullptr, nullptr, 0, nullptr,
                                   nullptr),
          "write the key");
    const std::filesystem::path unfinished = files.file.string() + ".tmp";
    // The temporary `File` is closed at the end of this statement, so the file is complete before
    // it is renamed.
    Check(PEM_write_bio_X509(CreateFile(unfinished, 0644).get(), made.get()), "write the certificate");
    std::filesystem::rename(unfinished, files.file);
}

} // namespace

Certificate Certificate::In(const std::filesystem::path& folder) {
    Certificate certificate{folder / "certificate.pem", folder / "key.pem"};
    std::filesystem::create_directories(folder);
    if (!std::filesystem::exists(certificate.file)) Make(certificate);

    const File file(BIO_new_file(certificate.file.c_str(), "r"));
    // A file that can't be opened and one that can't be parsed both give null here, and the check
    // below reports them alike.
    const Owned<X509, X509_free> read(file ? PEM_read_bio_X509(file.get(), nullptr, nullptr, nullptr) : nullptr);
    Check(read != nullptr, "read " + certificate.file.string());
    certificate.fingerprint = services::realtime::Fingerprint(*read);
    return certificate;
}

} // namespace server
