using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// Sends a request on a background thread, so it must not be changed afterwards. Calls back exactly once on the main
/// thread, even if the server cannot be reached, unless the asking component has been destroyed.
/// </summary>
static class Exchange
{
    /// <summary>Calls back with null if there was no readable response.</summary>
    /// <param name="speaker">Id and password of the sender; by default those of the current player.</param>
    public static void Begin<TRequest, TReply>(
        Component asker,
        string door,
        string passwordHeader,
        TRequest request,
        int seconds,
        int tries,
        Action<TReply?> answered,
        Action? finish = null,
        (string Id, string Proof)? speaker = null
    )
        where TRequest : class
        where TReply : class
    {
        (string, string)[] sender = Sender(passwordHeader, speaker);
        if (request is IWithFootprint signed)
            signed.uf = Footprint.Current;
        string server = ServerLink.Address;
        RequestLog.LogRequest(request);
        ServerLink.AddPendingResponses(1);
        _ = Task.Run(async () =>
        {
            TReply? reply = null;
            try
            {
                finish?.Invoke();
                byte[] message = Messages.Pack(request);
                for (int left = Math.Max(1, tries); left > 0 && reply == null && server == ServerLink.Address; left--)
                    reply = Read<TReply>(
                        await ServerLink
                            .Send(
                                HttpMethod.Post,
                                door,
                                new ByteArrayContent(message),
                                sender,
                                TimeSpan.FromSeconds(seconds)
                            )
                            .ConfigureAwait(false)
                    );
            }
            catch (Exception error)
            {
                // Go on to the callback, or the caller would wait until the game ends.
                Log.Error($"[RR] Cannot send {typeof(TRequest).Name}: {error}");
            }
            World.RunOnMainThread(() =>
            {
                RequestLog.LogResponse(request, reply);
                if (asker.IsAlive())
                    answered(reply);
            });
            ServerLink.AddPendingResponses(-1);
        });
    }

    static T? Read<T>(byte[]? body)
        where T : class
    {
        try
        {
            return body is { Length: > 0 } ? Messages.Unpack<T>(body) : null;
        }
        catch (FormatException error)
        {
            Log.Error($"[RR] Response ERROR: {typeof(T).Name}:: {error.Message}");
            return null;
        }
    }

    internal static (string Name, string Value)[] Sender(
        string passwordHeader,
        (string Id, string Proof)? speaker = null
    ) =>
        [
            (
                Doors.PlayerHeader,
                MGDebugHotkey.instance.IsAlive() && MGDebugSetup.skipPassword
                    ? "empty"
                    : speaker?.Id ?? CurrentPlayer.Id
            ),
            (Doors.DeviceHeader, SyncUtils.GetDeviceId()),
            (passwordHeader, speaker?.Proof ?? CurrentPlayer.Proof),
            ("sv", MGEncryptedData.GetSecurityVersion().ToString(CultureInfo.InvariantCulture)),
            ("pl", SyncUtils.GetPlatformType().ToString(CultureInfo.InvariantCulture)),
            ("lvr", MGEncryptedData.GetCurLastVersion().ToString(CultureInfo.InvariantCulture)),
        ];
}
