using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>Logs the game's requests to the server and their results, for developers.</summary>
static class RequestLog
{
    /// <summary>Longer requests are cut off in the log. Some contain a whole save file.</summary>
    const int MaxLength = 200;

    static readonly JsonSerializerOptions Readable = new()
    {
        IncludeFields = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    static bool ShouldLog(object request) =>
        MGDebugHotkey.instance.IsAlive() && (MGDebugSetup.logRepeats || request is not PingRequest);

    public static void LogRequest(object request)
    {
        if (!ShouldLog(request))
            return;
        string record = JsonSerializer.Serialize(request, request.GetType(), Readable);
        Log.Info(
            $"[RR] Request {request.GetType().Name} {(record.Length > MaxLength ? record[..MaxLength] + "…" : record)}"
        );
    }

    public static void LogResponse(object request, object? reply)
    {
        if (ShouldLog(request))
            Log.Info(
                $"[RR] Response {request.GetType().Name}: {(reply is IReply { status: var status } ? $"status {status}" : "none")}"
            );
    }
}
