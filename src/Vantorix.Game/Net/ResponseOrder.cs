namespace Vantorix.Game;

/// <summary>
/// Detects responses that arrive out of order. One that comes after the response to a later request is outdated.
/// </summary>
sealed class ResponseOrder
{
    int asked,
        heard;

    public int StartRequest() => ++asked;

    /// <summary>Returns false if the response is outdated.</summary>
    public bool TryAccept(int request)
    {
        if (request < heard)
            return false;
        heard = request;
        return true;
    }
}
