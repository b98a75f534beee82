#include "console/frame/application_object.h"

QString ZebQObject::DSL_moduleName()
{
    return {};
}

const char* ZebQObject::DSL_hostAppName()
{
    return "";
}

HRESULT ZebQObject::DSL_newSession()
{
    return E_NOTIMPL;
}

HRESULT ZebQObject::DSL_saveViaStream(QDataStream&, int)
{
    return E_NOTIMPL;
}

HRESULT ZebQObject::DSL_loadViaStream(QDataStream&, int)
{
    return E_NOTIMPL;
}

void ZebQObject::DSL_eraseCurrentDocument(int) {}

void ZebQObject::DSL_updateDocumentStatus(QString&) {}
