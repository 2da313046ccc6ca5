namespace Vantorix.Game;

/// <summary>
/// Lobby of a survival squad: its number to share with friends, and four seats. The leader starts the race; a full
/// squad starts by itself.
/// </summary>
public sealed class SquadLobbyScreen : Component, IBackStep
{
    const float PollInterval = 2;
    const int MaxPlayers = 4;
    const int MinPlayers = 2;

    /// <summary>
    /// Failed requests in a row before the player has to leave. The server frees the seat after about the same time.
    /// </summary>
    const int MaxFailedRequests = 9;

    /// <summary>The squad that the lobby shows when its scene has been loaded.</summary>
    static (SquadResponse Squad, SurvivalPrice Price, bool IsMasterLeague)? pendingSquad;

    public RacerCard[] MemberCards = [];
    public Text SquadNumberText = null!;
    public Text MemberCountText = null!;
    public Button StartButton = null!;

    SquadResponse squad = null!;
    SurvivalPrice price = null!;

    /// <summary>Whether the squad will race in the master league, in which players only use what they own.</summary>
    bool isMasterLeague;
    bool isStarting;
    int failedRequests;

    static SquadLobbyScreen() => World.OnReset(static () => pendingSquad = null);

    /// <summary>Joins or creates a squad, and opens its lobby.</summary>
    /// <param name="number">Number of a friend's squad, or of the squad that races again; 0 for a new one.</param>
    public static void EnterSquad(
        SquadEntry entry,
        int number,
        SurvivalPrice price,
        bool isMasterLeague,
        Action onFailed
    )
    {
        LoadingOverlay.ShowSpinner();
        if (entry == SquadEntry.Join)
            ClanRequests.Send(
                SurvivalRace.WithPlayerDetails<JoinSquadRequest, SquadResponse>(new() { SquadId = number }),
                done: OpenLobby,
                failed: ShowProblem,
                refused: _ => ShowProblem(Localize("survival_squad_not_found"))
            );
        else
            ClanRequests.Send(
                SurvivalRace.WithPlayerDetails<CreateSquadRequest, SquadResponse>(new() { SquadId = number }),
                done: OpenLobby,
                failed: ShowProblem
            );

        void OpenLobby(SquadResponse squad)
        {
            LoadingOverlay.Close();
            pendingSquad = (squad, price, isMasterLeague);
            // Keep the popup open until here, so that the player can correct the number.
            PopupManager.Instance.HideAllPopups();
            LoadingOverlay.LoadScene(SurvivalRace.LobbyScene);
        }

        void ShowProblem(string problem)
        {
            LoadingOverlay.Close();
            ToastManager.Instance.Show(problem);
            onFailed();
        }
    }

    protected override void Start()
    {
        if (pendingSquad is not { } pending)
        {
            LoadingOverlay.LoadScene("Home");
            return;
        }
        SoundManager.Instance.PlayMenuMusic();
        (squad, price, isMasterLeague) = pending;
        pendingSquad = null;
        StartButton.Clicked.SetOnlyListener(StartRace);
        ShowSquad();
        CallRepeatedly(nameof(PollServer), PollInterval, PollInterval, unscaled: true);
    }

    bool IsLeader => squad.Members.Find(member => member.PlayerId == squad.OwnId) is { IsSquadLeader: true };

    void ShowSquad()
    {
        for (int i = 0; i < MemberCards.Length; i++)
        {
            RacerInfo? member = squad.Members.ElementAtOrDefault(i);
            MemberCards[i].Show(member, isOwn: member?.PlayerId == squad.OwnId);
        }
        SquadNumberText.Value = $"{squad.SquadId}";
        MemberCountText.Value = $"{squad.Members.Count}/{MaxPlayers}";
        StartButton.GameObject.SetActive(IsLeader);
        StartButton.Dim(squad.Members.Count < MinPlayers);
    }

    public void PollServer() =>
        ClanRequests.Send(
            new StayInSquadRequest(),
            done: HandleResponse,
            failed: _ => CountFailedRequest(),
            refused: _ => ShowSquadLost()
        );

    void HandleResponse(SquadResponse reply)
    {
        if (!GameObject.Exists() || isStarting)
            return;
        failedRequests = 0;
        if (reply.EnteredRace is { } race)
        {
            EnterRace(race);
            return;
        }
        squad = reply;
        ShowSquad();
        if (IsLeader && squad.Members.Count == MaxPlayers)
            StartRace();
    }

    void CountFailedRequest()
    {
        if (!GameObject.Exists())
            return;
        failedRequests++;
        if (failedRequests >= MaxFailedRequests)
            ShowSquadLost();
    }

    /// <summary>Tells the player that the squad is gone or the server cannot be reached.</summary>
    void ShowSquadLost()
    {
        if (!GameObject.Exists())
            return;
        CancelCalls();
        ConfirmPopup.Instance.Show(Localize("survival_squad_lost"), onNo: OpenHub);
    }

    public void StartRace()
    {
        if (isStarting)
            return;
        SoundManager.PlayClick();
        if (squad.Members.Count < MinPlayers)
        {
            ConfirmPopup.Instance.Show(Localize("survival_squad_alone"));
            return;
        }
        isStarting = true;
        LoadingOverlay.ShowSpinner();
        ClanRequests.Send(
            new JoinSurvivalWithSquadRequest { WavesJson = SurvivalRace.CreateLevelData() },
            done: race =>
            {
                LoadingOverlay.Close();
                EnterRace(race);
            },
            failed: _ =>
            {
                // The squad stays together, and may try again.
                isStarting = false;
                LoadingOverlay.Close();
                ConfirmPopup.Instance.Show(Localize("survival_squad_no_start"));
            }
        );
    }

    /// <summary>Enters the race. An open popup, such as a profile, would cover its waiting room.</summary>
    void EnterRace(JoinSurvivalRaceResponse race)
    {
        CancelCalls();
        PopupManager.Instance.HideAllPopups();
        SurvivalRace.OpenWaitingRoom(race, price, isMasterLeague, squad.SquadId);
    }

    public void LeaveSquad()
    {
        ClanRequests.Send(new LeaveSquadRequest());
        OpenHub();
    }

    static void OpenHub() => LoadingOverlay.LoadScene(SurvivalRace.HubScene);

    /// <summary>Closes the popup on top, or leaves the squad. The back key does nothing else here.</summary>
    bool IBackStep.GoBack()
    {
        if (!PopupManager.Instance.TryHideTopPopup())
            LeaveSquad();
        return true;
    }
}
