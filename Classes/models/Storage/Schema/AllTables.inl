// TABLE(creator, name, columns, key): a row for every table. With NEW_TABLE the creator fails where the table
// exists.
#include "Classes/models/Storage/Schema/CacheTables.inl"
#include "Classes/models/Storage/Schema/DownloadedTables.inl"
#include "Classes/models/Storage/Schema/MasterTables.inl"
#include "Classes/models/Storage/Schema/UserTables.inl"
