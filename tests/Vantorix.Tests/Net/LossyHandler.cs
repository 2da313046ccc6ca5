namespace Vantorix.Tests;

/// <summary>Sends requests to the server, which handles all of them. Some of its responses can be lost.</summary>
sealed class LossyHandler() : DelegatingHandler(new SocketsHttpHandler())
{
    /// <summary>Whether the responses to all requests are lost.</summary>
    public bool LosesResponses { get; set; }

    /// <summary>Whether requests fail without reaching the server.</summary>
    public bool IsServerDown { get; set; }

    /// <summary>Whether the first attempt to send a request fails without reaching the server.</summary>
    public bool FailsFirstAttempts { get; set; }

    /// <summary>The requests whose first attempt has failed.</summary>
    readonly HashSet<string> failedRequests = [];

    /// <summary>The clan requests whose responses are lost.</summary>
    public ClanRequestType? LostClanRequest { get; set; }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
    {
        if (IsServerDown || (FailsFirstAttempts && failedRequests.Add(await Describe(request))))
            throw new HttpRequestException("The server was not reached");
        bool isLost = LosesResponses;
        if (LostClanRequest is { } lostType && request.RequestUri!.AbsolutePath == ServerEndpoints.Clan)
        {
            byte[] message = await request.Content!.ReadAsByteArrayAsync(token);
            isLost |= MessageFormat.ReadRequestType(message) == (int)lostType;
        }
        HttpResponseMessage response = await base.SendAsync(request, token);
        if (!isLost)
            return response;
        response.Dispose();
        throw new HttpRequestException("The response was lost");
    }

    static async Task<string> Describe(HttpRequestMessage request) =>
        request.RequestUri
        + (request.Content == null ? "" : Convert.ToBase64String(await request.Content.ReadAsByteArrayAsync()));
}
