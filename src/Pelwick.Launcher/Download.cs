using System.Net.Sockets;
using System.Text;

namespace Pelwick.Launcher;

public enum DownloadResult
{
    Success,
    Aborted,
    ConnectionError,
    ProtocolError,
    TooLarge,
    StorageError,
}

/// <summary>Something on its way from the release host, into memory or into a file. Whatever goes wrong is its result; of a
/// file that has not come whole nothing stays.</summary>
public sealed class Download : IOperation
{
    private static readonly HttpClient client = new() { Timeout = Timeout.InfiniteTimeSpan };

    private readonly CancellationTokenSource ending;
    private readonly MemoryStream memory = new();
    private readonly long limit;
    private readonly string? file;
    private readonly Task<DownloadResult> work;
    private long received;

    /// <param name="seconds">It is given up after that time.</param>
    /// <param name="limit">It is given up when more bytes come than this.</param>
    public Download(string address, float seconds, long limit, string? file = null)
    {
        this.limit = limit;
        this.file = file;
        ending = new(TimeSpan.FromSeconds(seconds));
        work = Task.Run(() => Fetch(address));
    }

    public bool IsDone => work.IsCompleted;

    /// <summary>Bytes so far.</summary>
    public long Received => Interlocked.Read(ref received);

    /// <summary>The server's answer in the numbers of HTTP; 0 without one.</summary>
    public int Status { get; private set; }

    public DownloadResult Result => work.Result;

    /// <summary>What has come into memory, or none after a failure.</summary>
    public string? Text => Result == DownloadResult.Success ? Encoding.UTF8.GetString(memory.ToArray()) : null;

    public void Abort() => ending.Cancel();

    private async Task<DownloadResult> Fetch(string address)
    {
        var result = DownloadResult.ConnectionError;
        try
        {
            using var answer = await client.GetAsync(address, HttpCompletionOption.ResponseHeadersRead, ending.Token);
            Status = (int)answer.StatusCode;
            if (!answer.IsSuccessStatusCode)
                return result = DownloadResult.ProtocolError;
            await using var source = await answer.Content.ReadAsStreamAsync(ending.Token);
            await using Stream target = file is null ? memory : File.Create(file);
            return result = await Copy(source, target);
        }
        catch (OperationCanceledException)
        {
            return result = DownloadResult.Aborted;
        }
        catch (Exception error)
        {
            if (error is UnauthorizedAccessException or IOException and not HttpIOException { } && error.InnerException is not SocketException)
                result = DownloadResult.StorageError;
            return result;
        }
        finally
        {
            if (file is not null && result != DownloadResult.Success)
                Discard(file);
        }
    }

    private async Task<DownloadResult> Copy(Stream source, Stream target)
    {
        var part = new byte[65536];
        while (await source.ReadAsync(part, ending.Token) is > 0 and var count)
        {
            if (Interlocked.Add(ref received, count) > limit)
                return DownloadResult.TooLarge;
            await target.WriteAsync(part.AsMemory(0, count), ending.Token);
        }
        return DownloadResult.Success;
    }

    private static void Discard(string file)
    {
        try
        {
            File.Delete(file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The next download writes over it.
        }
    }
}
