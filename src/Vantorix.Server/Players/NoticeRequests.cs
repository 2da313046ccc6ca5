namespace Vantorix.Server;

/// <summary>What the operator has to say to everybody, and where there is more of it.</summary>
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
        return new() { data = new() { Content = notice.Text, Url = notice.Page, type = notice.Page == "" ? 0 : 1 } };
    }
}
