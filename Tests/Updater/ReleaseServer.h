#pragma once

#include <QProcess>
#include <QSslConfiguration>
#include <QSslKey>
#include <QSslServer>
#include <QSslSocket>
#include <QTemporaryDir>

#include <gtest/gtest.h>

#include <map>

namespace duzedi::testing {

/// What the `openssl` command writes: the releases are signed with it, too.
inline QByteArray openssl(const QStringList &arguments)
{
    QProcess process;
    process.start("openssl", arguments);
    EXPECT_TRUE(process.waitForFinished() && process.exitCode() == 0) << process.readAllStandardError().constData();
    return process.readAllStandardOutput();
}

/// A web server on this computer, with a certificate of its own.
class ReleaseServer {
public:
    ReleaseServer()
    {
        const QString keyFile = m_folder.filePath("key.pem");
        const QSslCertificate certificate(
            openssl({"req", "-x509", "-newkey", "rsa:2048", "-nodes", "-keyout", keyFile, "-subj", "/CN=localhost",
                     "-addext", "subjectAltName=DNS:localhost"}));
        QFile key(keyFile);
        EXPECT_TRUE(key.open(QIODevice::ReadOnly));
        QSslConfiguration own = QSslConfiguration::defaultConfiguration();
        own.setLocalCertificate(certificate);
        own.setPrivateKey(QSslKey(key.readAll(), QSsl::Rsa));
        m_server.setSslConfiguration(own);
        m_trust.setCaCertificates({certificate});
        EXPECT_TRUE(m_server.listen(QHostAddress::LocalHost));
        QObject::connect(&m_server, &QTcpServer::pendingConnectionAvailable, &m_server, [this] {
            while (QTcpSocket *client = m_server.nextPendingConnection())
                QObject::connect(client, &QTcpSocket::readyRead, client, [this, client] { answer(*client); });
        });
    }

    /// For clients that know the certificate.
    [[nodiscard]] const QSslConfiguration &trust() const { return m_trust; }
    [[nodiscard]] QString address(const QString &path) const
    {
        return QStringLiteral("https://localhost:%1/%2").arg(m_server.serverPort()).arg(path);
    }

    void serve(const QByteArray &path, const QByteArray &content)
    {
        serveRaw(path, "200 OK\r\nContent-Length: " + QByteArray::number(content.size()), content);
    }
    /// `head` may promise more than there is.
    void serveRaw(const QByteArray &path, const QByteArray &head, const QByteArray &content = {})
    {
        m_answers[path] = "HTTP/1.1 " + head + "\r\nConnection: close\r\n\r\n" + content;
    }

private:
    void answer(QTcpSocket &client)
    {
        const QByteArray path = client.readAll().split(' ').value(1).mid(1);
        const auto found = m_answers.find(path);
        client.write(found != m_answers.end() ? found->second : "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n");
        client.disconnectFromHost();
    }

    QTemporaryDir m_folder;
    QSslServer m_server;
    QSslConfiguration m_trust = QSslConfiguration::defaultConfiguration();
    std::map<QByteArray, QByteArray> m_answers;
};

}
