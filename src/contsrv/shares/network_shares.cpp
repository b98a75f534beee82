#include <cerrno>

#include <dirent.h>
#include <sys/stat.h>
#include <unistd.h>

#include "content_service/netpath.h"
#include "contsrv/shares/net_browser.h"
#include "contsrv/shares/shell_command.h"
#include "contsrv/station_server.h"

namespace ContSrv {

namespace {

// Makes a folder that only its owner can use. An existing folder is a success, too.
bool makeFolder(const std::string& path)
{
    if (mkdir(path.c_str(), S_IRWXU) == 0)
        return true;
    struct stat status;
    return errno == EEXIST && stat(path.c_str(), &status) == 0 && S_ISDIR(status.st_mode);
}

// Removes the folders if they are empty.
void removeFolders(const std::string& host, const std::string& share)
{
    rmdir(share.c_str());
    rmdir(host.c_str());
}

bool canBeListed(const std::string& folder)
{
    DIR* directory = opendir(folder.c_str());
    if (!directory)
        return false;
    const bool hasEntry = readdir(directory) != nullptr;
    return closedir(directory) == 0 && hasEntry;
}

} // namespace

_ContSrvResult StationServer::listNetworkHosts(std::vector<std::string>& hosts)
{
    return m_shareBrowser->getHostList(hosts);
}

_ContSrvResult StationServer::listNetworkShares(const char* host, const char* user, const char* password,
                                                std::vector<std::string>& shares)
{
    return m_shareBrowser->getShareList(host, user && *user ? user : nullptr, password, shares);
}

_ContSrvResult StationServer::mountShare(const char* host, const char* share, const char* mountRoot, const char* user,
                                         const char* password)
{
    if (!host || !share || !mountRoot || !user || !password)
        return ContSrvResult_NothingThere;
    NetBrowser::Login login{user, password};
    const NetBrowser::Login* remembered = m_shareBrowser->findHost(host);
    if (remembered && (login.user.empty() || login.password.empty()))
        login = *remembered;
    if (!isHostOrShare(host) || !isHostOrShare(share) || !isUser(login.user))
        return ContSrvResult_NothingThere;

    const std::string folder = mountRoot + Netpath::generate(login.user, host, share);
    const std::string hostFolder = folder.substr(0, folder.rfind('/'));
    if (!makeFolder(hostFolder) || !makeFolder(folder)) {
        removeFolders(hostFolder, folder);
        return ContSrvResult_CreateDirectoryError;
    }

    ShellCommand command({"mount.cifs", std::string("//") + host + "/" + share, folder, "-n", "-o",
                          login.user.empty() ? "guest" : "username=" + login.user});
    // An empty password is set, too: without the variable, the program asks for the password and never ends.
    command.setVariable("PASSWD", login.password);
    if (command.execute(true, true) && command.status() == 0 && canBeListed(folder))
        return ContSrvResult_Success;
    removeFolders(hostFolder, folder);
    return ContSrvResult_MountError;
}

_ContSrvResult StationServer::unmountShare(const char* path)
{
    if (!path)
        return ContSrvResult_NothingThere;
    std::string folder = path;
    if (folder.ends_with('/'))
        folder.pop_back();
    std::string root, user, host, share;
    if (Netpath::parse(folder, root, user, host, share) && m_shareBrowser->findHost(host))
        return ContSrvResult_MountError;
    rmdir(folder.c_str()); // removes the folder only if it is empty
    return ContSrvResult_NothingThere;
}

_ContSrvResult StationServer::checkShareMount(const char* host, const char* share, const char*)
{
    const bool known = host && share && m_shareBrowser->findHost(host);
    return known ? ContSrvResult_MountError : ContSrvResult_NothingThere;
}

} // namespace ContSrv
