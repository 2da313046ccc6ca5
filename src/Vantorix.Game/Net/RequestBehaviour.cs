using System.Collections;

namespace Vantorix.Game;

/// <summary>Sends one kind of request to the game server and hands its answer to the feature.</summary>
[Unbuilt("the game-server client: every request fails as it does without a network")]
public abstract partial class RequestBehaviour<Req, Resp> : Component where Req : BaseRequest where Resp : BaseResponse
{
    /// <summary>The request names the stored player id and makes none up.</summary>
    public bool noAutoGenId;

    protected Req? request;

    public void PostRequest(Req request, int timeout, int tryRequestMax = 1, Action<bool>? onFinish = null)
    {
        this.request = request;
        StartRoutine(Fail(onFinish));
    }

    IEnumerator Fail(Action<bool>? onFinish)
    {
        yield return null;
        OnError(LocalizationManager.Instance.GetLocalizedValue("txt_msg_server_error"));
        onFinish?.Invoke(false);
    }

    /// <summary>A text fit to be shown to the player.</summary>
    public virtual void OnError(string error) => Log.Info("OnError " + error);

    /// <summary>None for an empty answer.</summary>
    public virtual void Process(Resp? data) { }
}
