namespace Vantorix.Server;

/// <summary>A message from the operator to all players, with an optional link to a web page.</summary>
public sealed class Notice
{
    public string Text { get; set; } = "";

    [WebPage]
    public string Page { get; set; } = "";
}

public sealed class NoticeRequests(SettingsFiles files) : Requests
{
    public GetMessageResponse Read(Call call, GetMessageRequest request)
    {
        Notice notice = files.Get<ControlFirebaseDatabase>().isMessage != 0 ? files.Get<Notice>() : new();
        return new()
        {
            data = new()
            {
                Content = notice.Text,
                Url = notice.Page,
                type = notice.Page == "" ? 0 : 1,
            },
        };
    }
}
