using System.Text.Json;

namespace Vantorix.Server;

/// <summary>The operator's notice, from the settings.</summary>
public sealed class NoticeRequests(SettingsFiles files) : Requests
{
    sealed record Notice(string Text, string Page);

    public GetMessageResponse Read(Call call, GetMessageRequest request)
    {
        Notice notice = JsonSerializer.Deserialize<Notice>(files.Read("Notice"), JsonSerializerOptions.Web)!;
        return new() { data = new() { Content = notice.Text, Url = notice.Page, type = notice.Page == "" ? 0 : 1 } };
    }
}
