#include "contsrv/shares/net_browser.h"

#include <algorithm>

namespace ContSrv {

namespace {

constexpr std::size_t fullTextLength = 256;

} // namespace

void NetBrowser::addHost(const std::string& host, const std::string& user, const std::string& password)
{
    if (totalTextLength() < fullTextLength)
        m_hosts.try_emplace(host, Login{user, password});
}

const NetBrowser::Login* NetBrowser::findHost(const std::string& host) const
{
    const auto found = m_hosts.find(host);
    return found == m_hosts.end() ? nullptr : &found->second;
}

void NetBrowser::removeHost(const std::string& host)
{
    m_hosts.erase(host);
}

_ContSrvResult NetBrowser::getHostList(std::vector<std::string>& hosts)
{
    std::vector<std::string> listed;
    if (listHosts(listed) == ContSrvResult_Success) {
        hosts.clear();
        for (const std::string& host : listed) {
            std::string name;
            if (resolveHost(host, name) != ContSrvResult_Success)
                break;
            if (!name.empty())
                hosts.push_back(name);
        }
    }
    for (const auto& [host, login] : m_hosts) {
        if (std::ranges::find(hosts, host) == hosts.end())
            hosts.push_back(host);
    }
    return ContSrvResult_Success;
}

_ContSrvResult NetBrowser::getShareList(const char* host, const char* user, const char* password,
                                        std::vector<std::string>& shares)
{
    if (!host)
        return ContSrvResult_ShareError;
    if (user && password) {
        const _ContSrvResult result = listShares(shares, host, user, password);
        if (result == ContSrvResult_Success)
            addHost(host, user, password);
        return result;
    }

    const Login* login = findHost(host);
    if (!login)
        return ContSrvResult_ShareError;
    const _ContSrvResult result = listShares(shares, host, login->user.c_str(), login->password.c_str());
    if (result != ContSrvResult_Success)
        removeHost(host);
    return result;
}

std::size_t NetBrowser::totalTextLength() const
{
    std::size_t length = 0;
    for (const auto& [host, login] : m_hosts)
        length += host.size() + login.user.size() + login.password.size();
    return length;
}

} // namespace ContSrv
