using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>Logs the game's requests to the server and their results, for developers.</summary>
static class RequestLog
{
    /// <summary>Longer requests are cut off in the log. Some contain a whole save file.</summary>
    const int MaxLength = 200;

    static readonly JsonSerializerOptions ReadableJson = new()
    {
        IncludeFields = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    static bool ShouldLog(object request) =>
        DevPanel.Instance.Exists() && (DebugSetup.ShouldLogRepeats || request is not PingRequest);

    public static void LogRequest(object request)
    {
        if (!ShouldLog(request))
            return;
        string json = JsonSerializer.Serialize(request, request.GetType(), ReadableJson);
        if (json.Length > MaxLength)
            json = json[..MaxLength] + "…";
        Log.Info($"[RR] Request {request.GetType().Name} {json}");
    }

    public static void LogResponse(object request, object? response)
    {
        if (!ShouldLog(request))
            return;
        string result = response is IReply { Status: var status } ? $"status {status}" : "none";
        Log.Info($"[RR] Response {request.GetType().Name}: {result}");
    }
}
