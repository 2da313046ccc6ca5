namespace Vantorix.Server;

/// <summary>Takes in what a request brings. Nothing is reserved for what was only announced, and all that is half here shares one measure, of which no place takes more than a part.</summary>
sealed class Intake
{
    const int Little = 4096;
    const int MostHalfHere = 128 << 20, MostOfPlace = MostHalfHere / 8;

    static readonly TimeSpan Patience = TimeSpan.FromSeconds(30);

    readonly Crowd places = new(MostOfPlace);
    long halfHere;

    /// <summary>None where the server has too much at hand already.</summary>
    /// <exception cref="OperationCanceledException">It does not come to an end.</exception>
    public async Task<ReadOnlyMemory<byte>?> Take(HttpRequest asked, Origin from)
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
                bool hasRoom = Interlocked.Add(ref halfHere, more - length) <= MostHalfHere;
                // Behind this machine there may be a whole world.
                if (!(places.Enter(from.Name, more - length) || from.IsHere) || !hasRoom)
                    return null;
                Array.Resize(ref body, more);
            }
            return body.AsMemory(0, length);
        }
        finally
        {
            Interlocked.Add(ref halfHere, -counted);
            places.Leave(from.Name, counted);
        }
    }
}
