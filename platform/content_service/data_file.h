#pragma once

#include "content_service/data.h"
#include "content_service/file.h"

namespace ContSrv {

// The file of one content. Call openData(), use the data, then call closeData().
class KV_API DataFile : public File {
public:
    using File::File;

    // Returns the file's contents, positioned at the start. Null: the file is not open or can't be read. The caller
    // owns the data until closeData(), even if the file is deleted.
    // - open only for writing: the data are empty
    // - open for reading and writing: the data are the old contents. After writing shorter ones, call
    //   setUsedSize(tell()) to remove the rest of the old ones.
    Data* openData();
    // Takes and deletes the data, which need not come from openData(). A file that is open for writing gets their
    // payload. Empty data are refused, since they would erase the content.
    _ContSrvResult closeData(Data* data);
    // Does the same as closeData().
    _ContSrvResult closeDataWithoutSync(Data* data) { return closeData(data); }
};

} // namespace ContSrv
