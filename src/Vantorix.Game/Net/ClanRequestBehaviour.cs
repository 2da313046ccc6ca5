namespace Vantorix.Game;

/// <summary>
/// Base of the requests to the clan server. Features use it like <see cref="RequestBehaviour{Req, Resp}"/>.
/// </summary>
public abstract class ClanRequestBehaviour<Req, Resp> : Component
    where Req : ClanBaseRequest
    where Resp : ClanBaseResponse
{
    /// <summary>Sends a request. Calls back once, with null if the server could not be reached.</summary>
    /// <param name="timeout">Seconds for each try.</param>
    protected void SendRequest(Req request, Action<Resp?> answered, int timeout = 5, int tries = 1)
    {
        if (IsBlockedByBattle)
        {
            Log.Error("Clan requests are not sent during a battle: " + GetType().Name);
            World.RunOnMainThread(() => answered(null));
            return;
        }
        Country.RunWhenKnown(
            this,
            () =>
                RequestExchange.Send(
                    this,
                    ServerEndpoints.Clan,
                    ServerEndpoints.ClanPasswordHeader,
                    request,
                    timeout,
                    tries,
                    answered
                )
        );
    }

    /// <summary>
    /// Whether a battle forbids clan requests. Only survival races need them, because they run on the clan server.
    /// </summary>
    static bool IsBlockedByBattle =>
        !ProfileChangeLog.Settings.CanRequestClansInBattle
        && BattleManager.IsPlaying
        && BattleManager.Instance.Mode.Id != BattleModeId.Survival;

    /// <summary>
    /// Sends a request, and passes its result to <see cref="HandleResponse"/> or <see cref="HandleError"/>.
    /// </summary>
    public void SendAndProcess(Req request, int timeout, int tries = 1) =>
        SendRequest(
            request,
            reply =>
            {
                if (reply == null)
                    HandleError(Localize("msg_check_internet"));
                else
                    HandleResponse(reply);
            },
            timeout,
            tries
        );

    /// <summary>Receives a message that can be shown to the player.</summary>
    public virtual void HandleError(string error) => Log.Error($"{GetType().Name} failed: {error}");

    public virtual void HandleResponse(Resp? data) { }
}
