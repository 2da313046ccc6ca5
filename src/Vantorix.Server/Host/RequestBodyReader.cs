namespace Vantorix.Server;

/// <summary>
/// Reads request bodies. Buffers grow only as data arrives, whatever length was announced, and share one memory limit,
/// of which each network address may use only a part.
/// </summary>
sealed class RequestBodyReader
{
    const int InitialBufferSize = 4096;
    const int MaxBufferedBytes = 128 << 20;
    const int MaxBytesPerAddress = MaxBufferedBytes / 8;

    static readonly TimeSpan ReadTimeout = TimeSpan.FromSeconds(30);

    readonly ConcurrencyLimit places = new(MaxBytesPerAddress);
    long bufferedBytes;

    /// <summary>Returns the request body, or null if the server has too much data buffered already.</summary>
    /// <exception cref="OperationCanceledException">
    /// The body did not arrive in time, or the client disconnected.
    /// </exception>
    public async Task<ReadOnlyMemory<byte>?> ReadBody(HttpRequest asked, Origin from)
    {
        using CancellationTokenSource late = CancellationTokenSource.CreateLinkedTokenSource(
            asked.HttpContext.RequestAborted
        );
        late.CancelAfter(ReadTimeout);
        byte[] body = new byte[Math.Clamp(asked.ContentLength ?? InitialBufferSize, 1, InitialBufferSize)];
        int length = 0;
        int counted = 0;
        try
        {
            while (await asked.Body.ReadAsync(body.AsMemory(length), late.Token) is > 0 and var came)
            {
                length += came;
                if (length < body.Length || length == asked.ContentLength)
                    continue;
                int more = (int)
                    Math.Min(2L * length, Math.Max(asked.ContentLength ?? Limits.LongestMessage + 1, length + 1));
                counted += more - length;
                bool hasRoom = Interlocked.Add(ref bufferedBytes, more - length) <= MaxBufferedBytes;
                // A reverse proxy on this machine may serve any number of players, so requests from here have no limit
                // of their own.
                if (!(places.Enter(from.Name, more - length) || from.IsHere) || !hasRoom)
                    return null;
                Array.Resize(ref body, more);
            }
            return body.AsMemory(0, length);
        }
        finally
        {
            Interlocked.Add(ref bufferedBytes, -counted);
            places.Leave(from.Name, counted);
        }
    }
}
