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
    public ReadOperatorNoticeResponse Read(Sender sender, ReadOperatorNoticeRequest request)
    {
        Notice notice = files.Get<FeatureSwitches>().OperatorNotices != 0 ? files.Get<Notice>() : new();
        return new()
        {
            Notice = new()
            {
                Text = notice.Text,
                Url = notice.Url,
                // 0 stands for no link.
                LinkType = notice.Url == "" ? 0 : 1,
            },
        };
    }
}
