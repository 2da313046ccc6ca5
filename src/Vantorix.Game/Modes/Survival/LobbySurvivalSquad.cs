namespace Vantorix.Game;

/// <summary>
/// Lobby of a survival squad: its number to share with friends, and four seats. The leader starts the race; a full squad starts by itself.
/// </summary>
public sealed class LobbySurvivalSquad : Component, IBackStep
{
    const float Beat = 2;
    const int Most = 4, Fewest = 2;

    /// <summary>Failed requests in a row before the player has to leave. The server frees the seat after about the same time.</summary>
    const int MostFailures = 9;

    static (SquadResponse Squad, SurvivalPrice Price, bool IsMaster)? entered;

    public ViewSurvivalSquadUser[] listSquadTeam = [];
    public Text txtSquadID = null!, txtCountMemberInSquad = null!;
    public Button btnStart = null!;

    SquadResponse squad = null!;
    SurvivalPrice price = null!;
    bool isMaster, isStarting;
    int failures;

    static LobbySurvivalSquad() => World.OnReset(static () => entered = null);

    /// <param name="number">Number of a friend's squad, or of the squad that races again.</param>
    public static void Enter(SquadWay way, int number, SurvivalPrice price, bool isMaster, Action refused)
    {
        WaitScene.ShowLoadingLite();
        void Come(SquadResponse reply)
        {
            WaitScene.HideLoading();
            entered = (reply, price, isMaster);
            // Keep the popup open until here, so that the player can correct the number.
            PopupManager.Instance.HideAllPopup();
            WaitScene.LoadScene(SurvivalManager.Lobby);
        }
        void Failed(string problem)
        {
            WaitScene.HideLoading();
            ToastManager.instance.Show(problem);
            refused();
        }
        if (way == SquadWay.Join)
            GameRequests.AskClan(SurvivalManager.WithCard<JoinSquadRequest, SquadResponse>(new() { squadId = number }), Come, Failed, _ => Failed(Say("survival_squad_not_found")));
        else
            GameRequests.AskClan(SurvivalManager.WithCard<CreateSquadRequest, SquadResponse>(new() { squadId = number }), Come, Failed);
    }

    protected override void Start()
    {
        if (entered is not { } known)
        {
            WaitScene.LoadScene("Home");
            return;
        }
        SoundManager.Instance.PlayMenuMusicBg();
        (squad, price, isMaster) = known;
        entered = null;
        btnStart.OnClick.Set(StartGame);
        ShowDetail();
        InvokeRepeating(nameof(Ping), Beat, Beat, unscaled: true);
    }

    bool IsLeader => squad.squad.Find(user => user.id == squad.you) is { tLd: true };

    void ShowDetail()
    {
        for (int i = 0; i < listSquadTeam.Length; i++)
            listSquadTeam[i].Show(squad.squad.ElementAtOrDefault(i), squad.squad.ElementAtOrDefault(i)?.id == squad.you);
        txtSquadID.Value = $"{squad.squadId}";
        txtCountMemberInSquad.Value = $"{squad.squad.Count}/{Most}";
        btnStart.GameObject.SetActive(IsLeader);
        btnStart.Dim(squad.squad.Count < Fewest);
    }

    public void Ping() => GameRequests.AskClan(new PushDataPvPSurvivalSquadRequest(), Hear, _ => Fail(), _ => Out());

    void Hear(SquadResponse reply)
    {
        if (!GameObject.IsAlive() || isStarting)
            return;
        failures = 0;
        if (reply.entered is { } race)
        {
            TakeOff(race);
            return;
        }
        squad = reply;
        ShowDetail();
        if (IsLeader && squad.squad.Count == Most)
            StartGame();
    }

    void Fail()
    {
        if (GameObject.IsAlive() && ++failures >= MostFailures)
            Out();
    }

    /// <summary>Tells the player that the squad is gone or the server cannot be reached.</summary>
    void Out()
    {
        if (!GameObject.IsAlive())
            return;
        CancelInvoke();
        DialogConfirm.Instance.Show(Say("survival_squad_lost"), OnNoAction: ToHub);
    }

    public void StartGame()
    {
        if (isStarting)
            return;
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (squad.squad.Count < Fewest)
        {
            DialogConfirm.Instance.Show(Say("survival_squad_alone"));
            return;
        }
        isStarting = true;
        WaitScene.ShowLoadingLite();
        GameRequests.AskClan(new SquadJoinPvPSurvivalSquadRequest { dataLevel = SurvivalManager.DrawLevel() }, race =>
        {
            WaitScene.HideLoading();
            TakeOff(race);
        }, _ =>
        {
            // The squad stays together, and may try again.
            isStarting = false;
            WaitScene.HideLoading();
            DialogConfirm.Instance.Show(Say("survival_squad_no_start"));
        });
    }

    /// <summary>Enters the race. An open popup, such as a profile, would cover its waiting room.</summary>
    void TakeOff(JoinPvPSurvivalResponse race)
    {
        CancelInvoke();
        PopupManager.Instance.HideAllPopup();
        SurvivalManager.Enter(race, price, isMaster, squad.squadId);
    }

    public void ButtonLeave()
    {
        GameRequests.AskClan(new LeaveSquadRequest());
        ToHub();
    }

    static void ToHub() => WaitScene.LoadScene(SurvivalManager.Hub);

    bool IBackStep.GoBack()
    {
        if (!PopupManager.Instance.CloseTop())
            ButtonLeave();
        return true;
    }
}
