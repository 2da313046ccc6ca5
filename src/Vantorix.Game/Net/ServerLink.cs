using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>The server that this game can start on its own machine. Asked beside the game.</summary>
public sealed record OwnServer(Func<string> Build, Action Start);

/// <summary>
/// The connection to the one server. It is made, kept and made again beside the game, which never waits for it: until
/// it stands, requests wait for a moment, and without it they fail as they do without a network.
/// </summary>
public static class ServerLink
{
    static readonly TimeSpan StartUp = TimeSpan.FromSeconds(10), Soon = TimeSpan.FromMilliseconds(100), Later = TimeSpan.FromSeconds(5);

    /// <summary>A server speaks three times as often. Whose machine has slept is not told that the connection is gone: he would go by an old clock.</summary>
    internal static TimeSpan LongestSilence = TimeSpan.FromMinutes(1);

    static HttpClient web = NewClient();

    static HttpClient NewClient() => new(new SocketsHttpHandler { UseProxy = false, UseCookies = false, ConnectTimeout = TimeSpan.FromSeconds(3) })
    {
        Timeout = Timeout.InfiniteTimeSpan,
    };

    static CancellationTokenSource? life;
    static TaskCompletionSource<bool> settled = Unsettled();
    static string address = "", reason = "";

    public static string Address => address;

    /// <summary>This game has a server to talk to, whether it answers now or not.</summary>
    public static bool IsOpen => life != null;

    /// <summary>It answers.</summary>
    public static bool IsUp { get; private set; }

    /// <summary>It answers, or there is still hope.</summary>
    public static bool MayAnswer => IsOpen && (IsUp || !settled.Task.IsCompleted);

    /// <summary>Nobody answered, so this game has started it: no other device has talked to it meanwhile.</summary>
    public static bool IsFresh { get; private set; }

    static int awaited;

    /// <summary>An answer is due, or the connection. A run without a window, which is faster than real time, slows down for it.</summary>
    public static bool IsAwaited => awaited > 0 || IsOpen && !settled.Task.IsCompleted;

    /// <summary>Work on a request begins before it is sent, or is over.</summary>
    internal static void Expect(int answers) => Interlocked.Add(ref awaited, answers);

    static ServerLink() => World.OnReset(Close);

    /// <param name="server">"host" or "host:port", or a whole address.</param>
    /// <param name="own">Is started when nobody answers there, and takes the place of an older one that a game has started and nobody else uses.</param>
    public static void Open(string server, OwnServer? own = null)
    {
        Close();
        (address, reason, IsFresh) = (AddressOf(server), "", false);
        life = new CancellationTokenSource();
        CancellationToken end = life.Token;
        // The first pictures come first.
        World.RunOnMainThread(() => Task.Run(() => Hold(address, own, end)));
    }

    public static void Close()
    {
        life?.Cancel();
        life = null;
        IsUp = false;
        settled.TrySetResult(false);
        settled = Unsettled();
    }

    /// <summary>Whoever waits for it goes on beside the game.</summary>
    static TaskCompletionSource<bool> Unsettled() => new(TaskCreationOptions.RunContinuationsAsynchronously);

    public static string AddressOf(string server)
    {
        if (server.Contains("://", StringComparison.Ordinal))
            return server.TrimEnd('/');
        // Colons in brackets are the address's own.
        return "http://" + (server.LastIndexOf(':') > server.LastIndexOf(']') ? server : $"{server}:{Doors.Port}");
    }

    /// <summary>The answer's body, or none when it did not come in time. Ends with the link.</summary>
    internal static async Task<byte[]?> Send(HttpMethod method, string path, HttpContent? body, IEnumerable<(string Name, string Value)> headers, TimeSpan timeout)
    {
        if (life is not { } link)
            return null;
        using CancellationTokenSource late = CancellationTokenSource.CreateLinkedTokenSource(link.Token);
        late.CancelAfter(timeout);
        HttpClient? asked = null;
        Interlocked.Increment(ref awaited);
        try
        {
            if (!await settled.Task.WaitAsync(late.Token).ConfigureAwait(false))
                return null;
            using HttpRequestMessage message = new(method, address + path) { Content = body };
            foreach ((string name, string value) in headers)
                message.Headers.TryAddWithoutValidation(name, value);
            asked = web;
            using HttpResponseMessage answer = await asked.SendAsync(message, late.Token).ConfigureAwait(false);
            return answer.IsSuccessStatusCode ? await answer.Content.ReadAsByteArrayAsync(late.Token).ConfigureAwait(false) : null;
        }
        catch (Exception error) when (error is HttpRequestException or IOException or SocketException or OperationCanceledException)
        {
            // It keeps connections for the next ones. In another network all of them are dead, and each would be waited for in vain.
            if (asked != null && late.IsCancellationRequested)
                Interlocked.CompareExchange(ref web, NewClient(), asked);
            return null;
        }
        finally
        {
            Interlocked.Decrement(ref awaited);
        }
    }

    /// <summary>What everybody may read. Calls back once on the game's thread, with none when it did not come.</summary>
    public static void Read(string path, Component asker, Action<string?> answered)
    {
        Expect(1);
        _ = Task.Run(async () =>
        {
            try
            {
                byte[]? body = await Send(HttpMethod.Get, path, null, [], TimeSpan.FromSeconds(5)).ConfigureAwait(false);
                World.RunOnMainThread(() =>
                {
                    if (asker.IsAlive())
                        answered(body == null ? null : Encoding.UTF8.GetString(body));
                });
            }
            finally
            {
                Expect(-1);
            }
        });
    }

    /// <summary>What a run asks once is asked again when the answer was lost: it would be missed until the end.</summary>
    public const float AskedAgainAfter = 20;

    /// <summary>Like <see cref="Read"/>, but calls back when there is an answer, however late.</summary>
    public static void ReadUntilTold(string path, Component asker, Action<string> told) => Read(path, asker, answer =>
    {
        if (answer != null)
            told(answer);
        else
            asker.Invoke(() => ReadUntilTold(path, asker, told), AskedAgainAfter, unscaled: true);
    });

    /// <summary>Only the beginning changes: a server's name may hold the same letters, and the proof must reach nobody else.</summary>
    internal static Uri LivePlace(string server, string path) => new("ws" + server["http".Length..] + path);

    /// <summary>Where a live connection goes; none while there is no server.</summary>
    internal static async Task<Uri?> PlaceOf(string path, CancellationToken end)
    {
        if (!IsOpen || !await settled.Task.WaitAsync(end).ConfigureAwait(false))
            return null;
        return LivePlace(address, path);
    }

    static async Task Hold(string server, OwnServer? own, CancellationToken end)
    {
        DateTime giveUp = DateTime.UtcNow, lost = DateTime.MinValue;
        while (!end.IsCancellationRequested)
        {
            if (await Stay(server, own, end).ConfigureAwait(false))
                giveUp = lost = DateTime.UtcNow;
            if (end.IsCancellationRequested)
                return;
            if (own != null && DateTime.UtcNow >= giveUp)
            {
                own.Start();
                IsFresh = true;
                giveUp = DateTime.UtcNow + StartUp;
            }
            bool hopes = DateTime.UtcNow < giveUp;
            World.RunOnMainThread(() => Settle(end, up: false, hopes));
            // One that has just gone may only be starting again.
            await Task.Delay(hopes || DateTime.UtcNow - lost < StartUp ? Soon : Later, CancellationToken.None).ConfigureAwait(false);
        }
    }

    /// <summary>Returns when the server has gone; true if it was there.</summary>
    static async Task<bool> Stay(string server, OwnServer? own, CancellationToken end)
    {
        bool wasUp = false;
        if (own != null && OperatingSystem.IsWindows() && !HasListener(new Uri(server).Port))
            return false;
        using CancellationTokenSource silent = CancellationTokenSource.CreateLinkedTokenSource(end);
        // One on this machine sleeps when the game does.
        TimeSpan patience = own == null ? LongestSilence : Timeout.InfiniteTimeSpan;
        silent.CancelAfter(patience);
        try
        {
            using HttpResponseMessage answer = await web.GetAsync(server + Doors.Stay, HttpCompletionOption.ResponseHeadersRead, silent.Token).ConfigureAwait(false);
            using StreamReader lines = new(await answer.Content.ReadAsStreamAsync(silent.Token).ConfigureAwait(false));
            if (answer.StatusCode != HttpStatusCode.OK)
                Note(server, own, $"{(int)answer.StatusCode} {answer.ReasonPhrase}", end);
            while (answer.StatusCode == HttpStatusCode.OK && await lines.ReadLineAsync(silent.Token).ConfigureAwait(false) is { } line)
            {
                silent.CancelAfter(patience);
                Welcome welcome = JsonSerializer.Deserialize<Welcome>(line)!;
                if (!wasUp && own != null && welcome is { Stays: false, OtherGames: 0 } && welcome.Build != own.Build())
                {
                    using HttpRequestMessage leave = new(HttpMethod.Post, server + Doors.Leave);
                    leave.Headers.TryAddWithoutValidation(Doors.OwnerHeader, OwnerProof.For(server));
                    using HttpResponseMessage left = await web.SendAsync(leave, end).ConfigureAwait(false);
                    // Another user's, or somebody has come meanwhile: then it serves this game as well.
                    if (left.IsSuccessStatusCode)
                        return true;
                }
                wasUp = true;
                World.RunOnMainThread(() => Take(welcome, end));
            }
        }
        catch (Exception error) when (error is HttpRequestException or IOException or SocketException or JsonException or OperationCanceledException)
        {
            // Nobody there, or not any more.
            Note(server, own, error.GetBaseException().Message, end);
        }
        return wasUp;
    }

    /// <summary>No screen tells why a friend's server cannot be reached: a wrong name, a closed port, a certificate that has run out. One of this machine is only not there yet.</summary>
    static void Note(string server, OwnServer? own, string why, CancellationToken end)
    {
        if (own == null)
            World.RunOnMainThread(() =>
            {
                if (!end.IsCancellationRequested && why != reason)
                    Log.Warning($"No connection to {server}: {reason = why}");
            });
    }

    /// <summary>Whoever calls a port of the same machine where nobody is learns it at once, but on Windows only after two seconds.</summary>
    static bool HasListener(int port)
    {
        try
        {
            return Array.Exists(IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpListeners(), at => at.Port == port);
        }
        catch (NetworkInformationException)
        {
            return true;
        }
    }

    static void Take(Welcome welcome, CancellationToken end)
    {
        if (end.IsCancellationRequested)
            return;
        TrustedTime.Follow(welcome.UtcMilliseconds, welcome.Pace);
        Settle(end, up: true, hopes: true);
    }

    static void Settle(CancellationToken end, bool up, bool hopes)
    {
        if (end.IsCancellationRequested)
            return;
        IsUp = up;
        if (settled.Task.IsCompleted && settled.Task.Result != up)
            settled = Unsettled();
        if (up || !hopes)
            settled.TrySetResult(up);
    }
}
