namespace Vantorix.Game;

/// <summary>
/// Detects responses that arrive out of order. One that comes after the response to a later request is outdated.
/// </summary>
sealed class ResponseOrder
{
    int lastRequest;
    int lastAccepted;

    /// <summary>Returns the number of a new request, which the caller keeps until the response arrives.</summary>
    public int StartRequest() => ++lastRequest;

    /// <summary>Returns false if the response is outdated.</summary>
    public bool TryAccept(int request)
    {
        if (request < lastAccepted)
            return false;
        lastAccepted = request;
        return true;
    }
}
