#include "content_service/netpath.h"

#include <QByteArray>

namespace ContSrv {

namespace {

// Encodes a text so that it is a single name in a path: it has no separators, and is not "." or "..".
std::string encode(const std::string& text)
{
    QByteArray encoded = QByteArray::fromStdString(text).toPercentEncoding(" ");
    if (encoded.startsWith('.'))
        encoded.replace(0, 1, "%2E");
    return encoded.toStdString();
}

std::string decode(const std::string& text)
{
    return QByteArray::fromPercentEncoding(QByteArray::fromStdString(text)).toStdString();
}

} // namespace

std::string Netpath::generate(const std::string& user, const std::string& host, const std::string& share)
{
    return "/" + encode(user) + "@" + encode(host) + "/" + encode(share);
}

bool Netpath::parse(const std::string& path, std::string& root, std::string& user, std::string& host,
                    std::string& share)
{
    const auto shareStart = path.rfind('/');
    if (shareStart == std::string::npos || shareStart == 0)
        return false;
    const auto userStart = path.rfind('/', shareStart - 1);
    const auto at = path.rfind('@', shareStart);
    if (userStart == std::string::npos || at == std::string::npos || at < userStart)
        return false;
    root = path.substr(0, userStart);
    user = decode(path.substr(userStart + 1, at - userStart - 1));
    host = decode(path.substr(at + 1, shareStart - at - 1));
    share = decode(path.substr(shareStart + 1));
    return true;
}

} // namespace ContSrv
