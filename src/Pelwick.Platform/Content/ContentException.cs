namespace Pelwick.Platform;

/// <summary>A file of the content folder is not as it should be; the message names file and line.</summary>
public sealed class ContentException(string message) : Exception(message);
