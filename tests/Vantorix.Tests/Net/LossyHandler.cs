namespace Vantorix.Tests;

/// <summary>Sends requests to the server, which handles all of them. Some of its responses can be lost.</summary>
sealed class LossyHandler() : DelegatingHandler(new SocketsHttpHandler())
{
    /// <summary>Whether the responses to all requests are lost.</summary>
    public bool LosesAll { get; set; }

    /// <summary>The clan requests whose responses are lost.</summary>
    public ClanRequestType? LostClanRequest { get; set; }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
    {
        bool isLost = LosesAll;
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
}
