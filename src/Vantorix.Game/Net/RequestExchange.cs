using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Sends requests on a background thread, and passes the responses to the main thread. All requests of the game and of
/// the clans go through here.
/// </summary>
static class RequestExchange
{
    const string SecurityVersionHeader = "sv";
    const string PlatformHeader = "pl";
    const string LastVersionHeader = "lvr";

    /// <summary>
    /// Sends a request, which must not be changed afterwards. Calls back exactly once, with null if there was no
    /// readable response.
    /// </summary>
    /// <param name="owner">The component that asks. If it is destroyed meanwhile, there is no callback.</param>
    /// <param name="timeout">Seconds for each try.</param>
    /// <param name="fillIn">
    /// Fills in the parts of the request that take long to compute. It runs on the background thread.
    /// </param>
    /// <param name="credentials">Id and password of the sender; by default those of the current player.</param>
    public static void Send<TRequest, TReply>(
        Component owner,
        string path,
        string passwordHeader,
        TRequest request,
        int timeout,
        int tries,
        Action<TReply?> onAnswered,
        Action? fillIn = null,
        (string Id, string Proof)? credentials = null
    )
        where TRequest : class
        where TReply : class
    {
        (string Name, string Value)[] headers = CreateSenderHeaders(passwordHeader, credentials);
        if (request is IHasAccountSummary withSummary)
            withSummary.AccountSummary = OwnAccountSummary.Current;
        string server = ServerLink.Address;
        RequestLog.LogRequest(request);
        ServerLink.AddPendingResponses(1);
        _ = Task.Run(async () =>
        {
            TReply? reply = null;
            try
            {
                fillIn?.Invoke();
                reply = await SendUntilAnswered().ConfigureAwait(false);
            }
            catch (Exception error)
            {
                // Go on to the callback, or the caller would wait until the game ends.
                Log.Error($"[RR] Cannot send {typeof(TRequest).Name}: {error}");
            }
            World.RunOnMainThread(() =>
            {
                RequestLog.LogResponse(request, reply);
                if (owner.Exists())
                    onAnswered(reply);
            });
            ServerLink.AddPendingResponses(-1);
        });

        async Task<TReply?> SendUntilAnswered()
        {
            byte[] message = MessageFormat.Pack(request);
            TimeSpan timeLimit = TimeSpan.FromSeconds(timeout);
            // Stop when the game connects to another server.
            for (int triesLeft = Math.Max(1, tries); triesLeft > 0 && server == ServerLink.Address; triesLeft--)
            {
                byte[]? body = await ServerLink
                    .Send(HttpMethod.Post, path, new ByteArrayContent(message), headers, timeLimit)
                    .ConfigureAwait(false);
                if (ParseReply<TReply>(body) is { } reply)
                    return reply;
            }
            return null;
        }
    }

    static T? ParseReply<T>(byte[]? body)
        where T : class
    {
        try
        {
            return body is { Length: > 0 } ? MessageFormat.Unpack<T>(body) : null;
        }
        catch (FormatException error)
        {
            Log.Error($"[RR] Response ERROR: {typeof(T).Name}:: {error.Message}");
            return null;
        }
    }

    /// <summary>Returns the headers that tell the server who sends, and from which device.</summary>
    internal static (string Name, string Value)[] CreateSenderHeaders(
        string passwordHeader,
        (string Id, string Proof)? credentials = null
    )
    {
        bool isAnonymous = DevPanel.Instance.Exists() && DebugSetup.ShouldOmitPlayerId;
        string id = isAnonymous ? "empty" : credentials?.Id ?? CurrentPlayer.Id;
        return
        [
            (ServerEndpoints.PlayerIdHeader, id),
            (ServerEndpoints.DeviceIdHeader, ServerIdentity.GetDeviceId()),
            (passwordHeader, credentials?.Proof ?? CurrentPlayer.Proof),
            (SecurityVersionHeader, SaveData.GetSecurityVersion().ToString(CultureInfo.InvariantCulture)),
            (PlatformHeader, ServerIdentity.GetPlatformNumber().ToString(CultureInfo.InvariantCulture)),
            (LastVersionHeader, SaveData.GetLastVersion().ToString(CultureInfo.InvariantCulture)),
        ];
    }
}
