#include "Packages/DebianPackage.h"

#include <QFile>
#include <QProcess>

#include <memory>

#include <openssl/evp.h>

namespace duzedi::DebianPackage {

namespace {

const QString packageName = QStringLiteral("ruzidizo");
constexpr qsizetype keySize = 32;

/// What it prints; nothing when it fails.
QByteArray output(const QString &program, const QStringList &arguments)
{
    QProcess process;
    process.start(program, arguments, QIODevice::ReadOnly);
    const bool hasWorked =
        process.waitForFinished() && process.exitStatus() == QProcess::NormalExit && process.exitCode() == 0;
    return hasWorked ? process.readAllStandardOutput() : QByteArray();
}

bool isSigned(const QString &path, const QByteArray &signature, const QByteArray &publicKey)
{
    QFile file(path);
    if (publicKey.size() != keySize || !file.open(QIODevice::ReadOnly))
        return false;
    const uchar *content = file.map(0, file.size());
    const auto bytes = [](const QByteArray &data) { return reinterpret_cast<const unsigned char *>(data.data()); };
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(
        EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, bytes(publicKey), keySize), EVP_PKEY_free);
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    return content && key && context && EVP_DigestVerifyInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1
        && EVP_DigestVerify(context.get(), bytes(signature), static_cast<std::size_t>(signature.size()), content,
                            static_cast<std::size_t>(file.size()))
        == 1;
}

}

bool hasInstalled(const QString &path)
{
    return output(QStringLiteral("dpkg-query"), {QStringLiteral("--listfiles"), packageName})
        .split('\n')
        .contains(QFile::encodeName(path));
}

bool isGenuine(const QString &path, const Expected &expected)
{
    if (!isSigned(path, expected.signature, expected.publicKey))
        return false;
    const QByteArray identity =
        output(QStringLiteral("dpkg-deb"),
               {QStringLiteral("--show"), QStringLiteral("--showformat=${Package} ${Version}"), path});
    return identity == (packageName + u' ' + expected.version).toUtf8();
}

}
