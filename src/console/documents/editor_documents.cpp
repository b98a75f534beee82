#include "console/assistants/zeb_assistant.h"

bool ZebAssistant::saveEditorDocument(ByteImage&, const ByteImage&)
{
    return false;
}

bool ZebAssistant::loadEditorDocument(const ByteImage&, ByteImage&)
{
    return false;
}

bool ZebAssistant::loadForeignEditorDocument(const ByteImage&, ByteImage&, int)
{
    return false;
}

bool ZebAssistant::importFileEntries(int, const ByteImage&, ContentNames&)
{
    return false;
}

bool ZebAssistant::importFileEntry(int, const ByteImage&, int, ByteImage&)
{
    return false;
}

bool ZebAssistant::importMultiPartFile(const ByteImage&)
{
    return false;
}

bool ZebAssistant::importRackMultiPartFile(const ByteImage&)
{
    return false;
}
