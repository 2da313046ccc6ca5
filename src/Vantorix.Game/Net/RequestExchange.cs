using System.Globalization;

namespace Vantorix.Game;

/// <summary>How <see cref="RequestExchange"/> sends a request.</summary>
/// <param name="TimeoutSeconds">How long each try may take.</param>
sealed record SendOptions(int TimeoutSeconds)
{
    public int Tries { get; init; } = 1;

    /// <summary>
    /// Completes the request with what takes long to compute, such as the whole progress. It runs on a background
    /// thread, so it must not change anything else.
    /// </summary>
    public Action? CompleteInBackground { get; init; }

    /// <summary>Credentials of the sender; null for those of the current player.</summary>
    public (string Id, string DevicePassword)? Credentials { get; init; }
}

/// <summary>
/// Sends requests on a background thread, and passes the responses to the main thread. All requests of the game and of
/// the clans go through here. "[RR]" marks them and their responses in the log.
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
    public static void Send<TReply>(
        Component owner,
        string path,
        object request,
        Action<TReply?> onAnswered,
        SendOptions options
    )
        where TReply : class
    {
        (string Name, string Value)[] headers = CreateSenderHeaders(path, options.Credentials);
        string loginId = options.Credentials?.Id ?? CurrentPlayer.LoginId;
        if (request is IHasAccountSummary withSummary)
            withSummary.AccountSummary = OwnAccountSummary.Current;
        string server = ServerLink.Address;
        RequestLog.LogRequest(request);
        ServerLink.AddPendingResponses(1);
        ServerLink.RunInBackground(async () =>
        {
            TReply? reply = await SendUntilAnswered<TReply>(server, path, headers, request, options)
                .ConfigureAwait(false);
            World.RunOnMainThread(() =>
            {
                RequestLog.LogResponse(request, reply);
                if (reply is IReply { SenderId: { } playerId } && loginId == CurrentPlayer.LoginId)
                    CurrentPlayer.PlayerId = playerId;
                if (owner.Exists())
                    onAnswered(reply);
            });
            ServerLink.AddPendingResponses(-1);
        });
    }

    /// <summary>Runs on a background thread. Returns null if all tries have failed.</summary>
    static async Task<TReply?> SendUntilAnswered<TReply>(
        string server,
        string path,
        (string Name, string Value)[] headers,
        object request,
        SendOptions options
    )
        where TReply : class
    {
        try
        {
            options.CompleteInBackground?.Invoke();
            byte[] message = MessageFormat.Pack(request);
            TimeSpan timeLimit = TimeSpan.FromSeconds(options.TimeoutSeconds);
            // Stop when the game connects to another server.
            for (int triesLeft = Math.Max(1, options.Tries); triesLeft > 0 && server == ServerLink.Address; triesLeft--)
            {
                byte[]? body = await ServerLink
                    .Send(HttpMethod.Post, path, new ByteArrayContent(message), headers, timeLimit)
                    .ConfigureAwait(false);
                if (ParseReply<TReply>(body) is { } reply)
                    return reply;
            }
        }
        catch (Exception error)
        {
            // This counts as a failed request. Otherwise, the caller would wait for an answer until the game ends.
            Log.Error($"[RR] Cannot send {request.GetType().Name}: {error}");
        }
        return null;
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
    /// <param name="credentials">Null for those of the current player.</param>
    internal static (string Name, string Value)[] CreateSenderHeaders(
        string path,
        (string Id, string DevicePassword)? credentials = null
    )
    {
        bool isAnonymous = DevPanel.Instance.Exists() && DebugSetup.ShouldOmitPlayerId;
        string id = isAnonymous ? "empty" : credentials?.Id ?? CurrentPlayer.LoginId;
        string passwordHeader =
            path == ServerEndpoints.Clan ? ServerEndpoints.ClanPasswordHeader : ServerEndpoints.PasswordHeader;
        return
        [
            (ServerEndpoints.PlayerIdHeader, id),
            (ServerEndpoints.DeviceIdHeader, ServerIdentity.GetDeviceId()),
            (passwordHeader, credentials?.DevicePassword ?? CurrentPlayer.DevicePassword),
            (SecurityVersionHeader, SaveData.GetSaveFormat().ToString(CultureInfo.InvariantCulture)),
            (PlatformHeader, ServerIdentity.GetPlatformNumber().ToString(CultureInfo.InvariantCulture)),
            (LastVersionHeader, SaveData.GetLastSaveFormat().ToString(CultureInfo.InvariantCulture)),
        ];
    }
}
