using System.Net.Sockets;
using System.Text;

namespace Vantorix.Game;

// Sends requests over HTTP, and waits for the responses.
public static partial class ServerLink
{
    /// <summary>
    /// Seconds until a request without a response is repeated. This is for things that the game asks for only once
    /// after its start, such as the server's settings.
    /// </summary>
    public const float RetrySeconds = 20;

    /// <summary>
    /// Runs the work for a request on another thread. Tests replace it, so that responses always arrive in the same
    /// order.
    /// </summary>
    internal static Action<Func<Task>> RunInBackground = static work => _ = Task.Run(work);

    /// <summary>
    /// Returns the body of the response; null if it failed or did not arrive in time. Closing the link cancels the
    /// request.
    /// </summary>
    internal static async Task<byte[]?> Send(
        HttpMethod method,
        string path,
        HttpContent? body,
        IEnumerable<(string Name, string Value)> headers,
        TimeSpan timeout
    )
    {
        if (cancellation is not { } link)
            return null;
        using CancellationTokenSource timeLimit = CancellationTokenSource.CreateLinkedTokenSource(link.Token);
        timeLimit.CancelAfter(timeout);
        HttpClient? usedClient = null;
        Interlocked.Increment(ref pendingResponses);
        try
        {
            if (!await connectionResult.Task.WaitAsync(timeLimit.Token).ConfigureAwait(false))
                return null;
            using HttpRequestMessage message = new(method, address + path) { Content = body };
            foreach ((string name, string value) in headers)
                message.Headers.TryAddWithoutValidation(name, value);
            usedClient = Client;
            using HttpResponseMessage response = await usedClient
                .SendAsync(message, timeLimit.Token)
                .ConfigureAwait(false);
            return response.IsSuccessStatusCode
                ? await response.Content.ReadAsByteArrayAsync(timeLimit.Token).ConfigureAwait(false)
                : null;
        }
        catch (Exception error) when (IsConnectionError(error))
        {
            // HttpClient keeps connections for reuse. After a change of network all of them are dead, and each would
            // have to time out, so start with a new client.
            if (usedClient != null && timeLimit.IsCancellationRequested)
                Interlocked.CompareExchange(ref Client, CreateClient(), usedClient);
            return null;
        }
        finally
        {
            Interlocked.Decrement(ref pendingResponses);
        }
    }

    /// <summary>Whether the error means that the server cannot be reached, or that the request was cancelled.</summary>
    static bool IsConnectionError(Exception error) =>
        error is HttpRequestException or IOException or SocketException or OperationCanceledException;

    /// <summary>
    /// Reads a public resource. Calls back once on the main thread, with null if there was no response.
    /// </summary>
    public static void RequestText(string path, Component owner, Action<string?> onAnswered)
    {
        AddPendingResponses(1);
        RunInBackground(async () =>
        {
            try
            {
                byte[]? body = await Send(HttpMethod.Get, path, null, [], TimeSpan.FromSeconds(5))
                    .ConfigureAwait(false);
                World.RunOnMainThread(() =>
                {
                    if (owner.Exists())
                        onAnswered(body == null ? null : Encoding.UTF8.GetString(body));
                });
            }
            finally
            {
                AddPendingResponses(-1);
            }
        });
    }

    /// <summary>
    /// Like <see cref="RequestText"/>, but repeats the request, and only calls back once there is a response.
    /// </summary>
    public static void RequestTextUntilAnswered(string path, Component owner, Action<string> onAnswered) =>
        RequestText(
            path,
            owner,
            response =>
            {
                if (response != null)
                    onAnswered(response);
                else
                    owner.CallLater(
                        () => RequestTextUntilAnswered(path, owner, onAnswered),
                        RetrySeconds,
                        unscaled: true
                    );
            }
        );
}
