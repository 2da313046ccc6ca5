namespace Vantorix.Server;

/// <summary>Takes in what a request brings. Nothing is reserved for what was only announced, and all that is half here shares one measure.</summary>
sealed class Intake
{
    const int Little = 4096;
    const long MostHalfHere = 128 << 20;

    static readonly TimeSpan Patience = TimeSpan.FromSeconds(30);

    long halfHere;

    /// <summary>None where the server has too much at hand already.</summary>
    /// <exception cref="OperationCanceledException">It does not come to an end.</exception>
    public async Task<ReadOnlyMemory<byte>?> Take(HttpRequest asked)
    {
        using CancellationTokenSource late = CancellationTokenSource.CreateLinkedTokenSource(asked.HttpContext.RequestAborted);
        late.CancelAfter(Patience);
        byte[] body = new byte[Math.Clamp(asked.ContentLength ?? Little, 1, Little)];
        int length = 0, counted = 0;
        try
        {
            while (await asked.Body.ReadAsync(body.AsMemory(length), late.Token) is > 0 and var came)
            {
                length += came;
                if (length < body.Length || length == asked.ContentLength)
                    continue;
                int more = (int)Math.Min(2L * length, Math.Max(asked.ContentLength ?? Limits.LongestMessage + 1, length + 1));
                counted += more - length;
                if (Interlocked.Add(ref halfHere, more - length) > MostHalfHere)
                    return null;
                Array.Resize(ref body, more);
            }
            return body.AsMemory(0, length);
        }
        finally
        {
            Interlocked.Add(ref halfHere, -counted);
        }
    }
}
