namespace Vantorix.Game;

/// <summary>
/// Lobby of a survival squad: its number to share with friends, and four seats. The leader starts the race; a full
/// squad starts by itself.
/// </summary>
public sealed class LobbySurvivalSquad : Component, IBackStep
{
    const float PollInterval = 2;
    const int MaxPlayers = 4;
    const int MinPlayers = 2;

    /// <summary>
    /// Failed requests in a row before the player has to leave. The server frees the seat after about the same time.
    /// </summary>
    const int MaxFailures = 9;

    static (SquadResponse Squad, SurvivalPrice Price, bool IsMaster)? pendingSquad;

    public ViewSurvivalSquadUser[] listSquadTeam = [];
    public Text txtSquadID = null!;
    public Text txtCountMemberInSquad = null!;
    public Button btnStart = null!;

    SquadResponse squad = null!;
    SurvivalPrice price = null!;
    bool isMaster;
    bool isStarting;
    int failures;

    static LobbySurvivalSquad() => World.OnReset(static () => pendingSquad = null);

    /// <param name="number">Number of a friend's squad, or of the squad that races again.</param>
    public static void Enter(SquadEntry entry, int number, SurvivalPrice price, bool isMaster, Action onFailed)
    {
        WaitScene.ShowLoadingLite();
        void OpenLobby(SquadResponse reply)
        {
            WaitScene.HideLoading();
            pendingSquad = (reply, price, isMaster);
            // Keep the popup open until here, so that the player can correct the number.
            PopupManager.Instance.HideAllPopup();
            WaitScene.LoadScene(SurvivalManager.Lobby);
        }
        void Failed(string problem)
        {
            WaitScene.HideLoading();
            ToastManager.instance.Show(problem);
            onFailed();
        }
        if (entry == SquadEntry.Join)
            GameRequests.SendClanRequest(
                SurvivalManager.WithPlayerDetails<JoinSquadRequest, SquadResponse>(new() { squadId = number }),
                OpenLobby,
                Failed,
                _ => Failed(Localize("survival_squad_not_found"))
            );
        else
            GameRequests.SendClanRequest(
                SurvivalManager.WithPlayerDetails<CreateSquadRequest, SquadResponse>(new() { squadId = number }),
                OpenLobby,
                Failed
            );
    }

    protected override void Start()
    {
        if (pendingSquad is not { } pending)
        {
            WaitScene.LoadScene("Home");
            return;
        }
        SoundManager.Instance.PlayMenuMusicBg();
        (squad, price, isMaster) = pending;
        pendingSquad = null;
        btnStart.OnClick.Set(StartGame);
        ShowDetail();
        InvokeRepeating(nameof(Ping), PollInterval, PollInterval, unscaled: true);
    }

    bool IsLeader => squad.squad.Find(user => user.id == squad.you) is { tLd: true };

    void ShowDetail()
    {
        for (int i = 0; i < listSquadTeam.Length; i++)
        {
            PvPSurvivalUser? user = squad.squad.ElementAtOrDefault(i);
            listSquadTeam[i].Show(user, user?.id == squad.you);
        }
        txtSquadID.Value = $"{squad.squadId}";
        txtCountMemberInSquad.Value = $"{squad.squad.Count}/{MaxPlayers}";
        btnStart.GameObject.SetActive(IsLeader);
        btnStart.Dim(squad.squad.Count < MinPlayers);
    }

    public void Ping() =>
        GameRequests.SendClanRequest(
            new PushDataPvPSurvivalSquadRequest(),
            HandleResponse,
            _ => CountFailure(),
            _ => ShowSquadLost()
        );

    void HandleResponse(SquadResponse reply)
    {
        if (!GameObject.IsAlive() || isStarting)
            return;
        failures = 0;
        if (reply.entered is { } race)
        {
            EnterRace(race);
            return;
        }
        squad = reply;
        ShowDetail();
        if (IsLeader && squad.squad.Count == MaxPlayers)
            StartGame();
    }

    void CountFailure()
    {
        if (GameObject.IsAlive() && ++failures >= MaxFailures)
            ShowSquadLost();
    }

    /// <summary>Tells the player that the squad is gone or the server cannot be reached.</summary>
    void ShowSquadLost()
    {
        if (!GameObject.IsAlive())
            return;
        CancelInvoke();
        DialogConfirm.Instance.Show(Localize("survival_squad_lost"), OnNoAction: OpenHub);
    }

    public void StartGame()
    {
        if (isStarting)
            return;
        SoundManager.PlayClick();
        if (squad.squad.Count < MinPlayers)
        {
            DialogConfirm.Instance.Show(Localize("survival_squad_alone"));
            return;
        }
        isStarting = true;
        WaitScene.ShowLoadingLite();
        GameRequests.SendClanRequest(
            new SquadJoinPvPSurvivalSquadRequest { dataLevel = SurvivalManager.DrawLevel() },
            race =>
            {
                WaitScene.HideLoading();
                EnterRace(race);
            },
            _ =>
            {
                // The squad stays together, and may try again.
                isStarting = false;
                WaitScene.HideLoading();
                DialogConfirm.Instance.Show(Localize("survival_squad_no_start"));
            }
        );
    }

    /// <summary>Enters the race. An open popup, such as a profile, would cover its waiting room.</summary>
    void EnterRace(JoinPvPSurvivalResponse race)
    {
        CancelInvoke();
        PopupManager.Instance.HideAllPopup();
        SurvivalManager.Enter(race, price, isMaster, squad.squadId);
    }

    public void ButtonLeave()
    {
        GameRequests.SendClanRequest(new LeaveSquadRequest());
        OpenHub();
    }

    static void OpenHub() => WaitScene.LoadScene(SurvivalManager.Hub);

    bool IBackStep.GoBack()
    {
        if (!PopupManager.Instance.CloseTop())
            ButtonLeave();
        return true;
    }
}
