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

    readonly ConcurrencyLimit bytesByAddress = new(MaxBytesPerAddress);
    long bufferedBytes;

    /// <summary>Returns the request body, or null if the server has too much data buffered already.</summary>
    /// <exception cref="OperationCanceledException">
    /// The body did not arrive in time, or the client disconnected.
    /// </exception>
    public async Task<ReadOnlyMemory<byte>?> ReadBody(HttpRequest request, Origin origin)
    {
        using CancellationTokenSource timeout = CancellationTokenSource.CreateLinkedTokenSource(
            request.HttpContext.RequestAborted
        );
        timeout.CancelAfter(ReadTimeout);
        // The first buffer is so small that it does not count towards the memory limit.
        byte[] body = new byte[Math.Clamp(request.ContentLength ?? InitialBufferSize, 1, InitialBufferSize)];
        int length = 0;
        int reservedBytes = 0;
        try
        {
            while (await request.Body.ReadAsync(body.AsMemory(length), timeout.Token) is > 0 and var received)
            {
                length += received;
                bool hasSpaceLeft = length < body.Length;
                bool isComplete = length == request.ContentLength;
                if (hasSpaceLeft || isComplete)
                    continue;
                int newSize = GetLargerSize(length, request.ContentLength);
                int growth = newSize - length;
                reservedBytes += growth;
                if (!Reserve(growth, origin))
                    return null;
                Array.Resize(ref body, newSize);
            }
            return body.AsMemory(0, length);
        }
        finally
        {
            Interlocked.Add(ref bufferedBytes, -reservedBytes);
            bytesByAddress.Leave(origin.Name, reservedBytes);
        }
    }

    /// <summary>Returns twice the size, but no more than the whole body needs.</summary>
    static int GetLargerSize(int size, long? announcedLength)
    {
        // Without an announced length, only reading on shows that the body is complete. This needs a free byte.
        long expectedLength = announcedLength ?? Limits.MaxMessageBytes + 1;
        return (int)Math.Min(2L * size, Math.Max(expectedLength, size + 1));
    }

    /// <summary>
    /// Reserves memory for a buffer. Returns false if there is too little, but counts the bytes anyway.
    /// </summary>
    bool Reserve(int bytes, Origin origin)
    {
        bool hasRoom = Interlocked.Add(ref bufferedBytes, bytes) <= MaxBufferedBytes;
        bool isAddressWithinLimit = bytesByAddress.Enter(origin.Name, bytes);
        // A reverse proxy on this machine may serve any number of players, so requests from here have no limit of their
        // own.
        return hasRoom && (isAddressWithinLimit || origin.IsThisMachine);
    }
}
