using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Requests over the <see cref="SocialConnection"/> that wait for a response. A response does not say to which request
/// it belongs. It only has a code for its type, such as "players found". But the server answers in the order of the
/// requests, so a response belongs to the oldest request that expects its code.
/// </summary>
sealed class PendingSocialRequests
{
    const float TimeoutSeconds = 5;

    /// <param name="Code">Code of the expected response.</param>
    /// <param name="Deadline">Time at which the request fails.</param>
    sealed record PendingRequest(SocialRequest Request, int Code, Action<JsonElement?> Answered, double Deadline)
    {
        public bool IsSent { get; set; }

        /// <summary>Whether a response that was ignored may have been that to this request.</summary>
        public bool MayHaveBeenIgnored { get; set; }
    }

    /// <summary>The oldest request comes first.</summary>
    readonly List<PendingRequest> requests = [];

    // After request A has timed out, its response may still arrive. It must not be taken for the response to a later
    // request B with the same code. So this list remembers the code, and the next response with it is ignored.
    // If the server never answers A, the ignored response was that to B, and B times out, too. But no further response
    // is due then, so the code is not remembered again.
    readonly List<int> codesToIgnore = [];

    /// <param name="code">Code of the expected response.</param>
    /// <param name="answered">Runs once: with the response, or with null after a timeout.</param>
    public void Add(SocialRequest request, int code, Action<JsonElement?> answered, bool isSent)
    {
        double deadline = Time.UnscaledNow + TimeoutSeconds;
        requests.Add(new PendingRequest(request, code, answered, deadline) { IsSent = isSent });
        ServerLink.AddPendingResponses(1);
    }

    /// <summary>Sends the requests that were made before there was a connection.</summary>
    /// <param name="trySend">Returns whether the request was sent.</param>
    public void SendWaiting(Predicate<SocialRequest> trySend)
    {
        foreach (PendingRequest pending in requests)
            pending.IsSent = pending.IsSent || trySend(pending.Request);
    }

    /// <summary>Completes the oldest request that expects this code, unless the response is a late one.</summary>
    public void HandleResponse(int code, JsonElement answer)
    {
        if (codesToIgnore.Remove(code))
        {
            foreach (PendingRequest pending in requests.Where(request => request.Code == code))
                pending.MayHaveBeenIgnored = true;
            return;
        }
        int index = requests.FindIndex(pending => pending.IsSent && pending.Code == code);
        if (index >= 0)
            Complete(index, answer);
    }

    public void EndTimedOut()
    {
        for (int i = requests.Count - 1; i >= 0; i--)
        {
            if (Time.UnscaledNow < requests[i].Deadline)
                continue;
            if (requests[i] is { IsSent: true, MayHaveBeenIgnored: false })
                codesToIgnore.Add(requests[i].Code);
            Complete(i, answer: null);
        }
    }

    /// <summary>
    /// Ends the requests that were sent over a lost connection, because they will never be answered. Otherwise,
    /// responses over the next connection would be taken for theirs.
    /// </summary>
    public void EndSent()
    {
        codesToIgnore.Clear();
        for (int i = requests.Count - 1; i >= 0; i--)
        {
            if (requests[i].IsSent)
                Complete(i, answer: null);
        }
    }

    void Complete(int index, JsonElement? answer)
    {
        Action<JsonElement?> answered = requests[index].Answered;
        requests.RemoveAt(index);
        ServerLink.AddPendingResponses(-1);
        answered(answer);
    }

    /// <summary>Drops all requests without calling back.</summary>
    public void Abandon() => ServerLink.AddPendingResponses(-requests.Count);
}
