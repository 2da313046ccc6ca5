using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>A message from the operator to all players, with an optional link to a web page.</summary>
public sealed class Notice
{
    public string Text { get; set; } = "";

    [JsonPropertyName("Page")]
    [WebPage]
    public string Url { get; set; } = "";
}

public sealed class NoticeRequests(SettingsFiles files) : RequestGroup
{
    public ReadOperatorMessageResponse Read(Call sender, ReadOperatorMessageRequest request)
    {
        Notice notice = files.Get<FeatureSwitches>().OperatorMessages != 0 ? files.Get<Notice>() : new();
        return new()
        {
            OperatorMessage = new()
            {
                Content = notice.Text,
                LinkUrl = notice.Url,
                // 0 stands for no link.
                LinkType = notice.Url == "" ? 0 : 1,
            },
        };
    }
}
