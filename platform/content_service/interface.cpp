#include "content_service/interface.h"

#include "content_service/catalogs/content_library.h"

namespace ContSrv {

_ContSrvResult Interface::createDataFilename(_ContType type, unsigned int number, std::string& name)
{
    const ContentKind* kind = findContentKind(type);
    if (!kind)
        return ContSrvResult_NothingThere;
    name = makeContentFileName(*kind, number);
    return ContSrvResult_Success;
}

unsigned int Interface::getContentNumberFromFilename(_ContType type, const char* name)
{
    const ContentKind* kind = findContentKind(type);
    return kind && name ? parseContentFileName(*kind, name) : ContentNumber_Void;
}

_ContSrvResult Interface::getContentInformation(_ContType type, unsigned int number, _ContentInfo& information)
{
    ContentLibrary* library = getLibrary();
    return library ? library->getInformation(type, number, information) : ContSrvResult_NothingThere;
}

_ContSrvResult Interface::getContentName(_ContType type, unsigned int number, std::string& name)
{
    _ContentInfo information;
    const _ContSrvResult result = getContentInformation(type, number, information);
    if (result != ContSrvResult_NothingThere)
        name = information.name;
    return result;
}

_ContSrvResult Interface::getContentInfoList(_ContType type, std::vector<_ContentInfo>& list)
{
    ContentLibrary* library = getLibrary();
    return library ? library->getInformationList(type, list) : ContSrvResult_NothingThere;
}

_ContSrvResult Interface::getFilename(_ContType type, unsigned int number, std::string& path)
{
    ContentLibrary* library = getLibrary();
    return library ? library->getPath(type, number, path) : ContSrvResult_NothingThere;
}

_ContSrvResult Interface::removeContent(_ContType type, unsigned int number)
{
    ContentLibrary* library = getLibrary();
    return library ? library->remove(type, number) : ContSrvResult_NothingThere;
}

} // namespace ContSrv
