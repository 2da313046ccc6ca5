using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>The position and the look of a ship.</summary>
public sealed record CoopShipState(
    [property: JsonPropertyName("x")] float X,
    [property: JsonPropertyName("y")] float Y,
    [property: JsonPropertyName("ship")] int Ship,
    [property: JsonPropertyName("skin")] int Skin
)
{
    public const string Key = "place";
}

/// <summary>
/// The room of a co-op battle, from matchmaking until the player leaves. The server only relays messages and referees
/// nothing.
/// </summary>
public sealed class CoopRoom : Component
{
    const int PlayerCount = 2;

    static CoopRoom? current;

    public static CoopRoom? Current => current.Exists() ? current : null;

    /// <summary>Raised when both players are ready, so that their waves start at the same moment.</summary>
    public readonly Signal Started = new();

    readonly RoomLink roomLink = new();
    bool isLoading;
    bool isStarted;

    public RoomPlayer? Friend => roomLink.Players.FirstOrDefault(player => player != roomLink.Me);

    /// <summary>Null until the friend has reported it.</summary>
    public CoopShipState? FriendState =>
        Friend is { IsConnected: true } friend
            ? RoomLink.ReadValue<CoopShipState>(friend.Values, CoopShipState.Key)
            : null;

    public static void StartMatchmaking()
    {
        Current?.GameObject.DestroyNow();
        GameObject owner = new("CoUp");
        owner.KeepAcrossScenes();
        current = owner.Add<CoopRoom>();
        current.roomLink.Search([(int)MatchKind.Cooperation], PlayerCount);
    }

    protected override void Wake()
    {
        roomLink.Entered.Add(LoadOrCreateLevel);
        roomLink.ValuesChanged.Add(_ => LoadOrCreateLevel());
        roomLink.PlayersChanged.Add(LoadOrCreateLevel);
        roomLink.ConnectionLost.Add(Leave);
        roomLink.Refused.Add(Leave);
        roomLink.Left.Add(Leave);
    }

    protected override void OnDestroy() => roomLink.Dispose();

    /// <summary>
    /// The player who came first generates the level. If that player disconnects, the other one does.
    /// </summary>
    void LoadOrCreateLevel()
    {
        if (roomLink.Room is not { } room)
            return;
        if (RoomLink.ReadValue<MatchWaves>(room.Values, MatchWaves.Key) is { } level)
        {
            LoadBattle(level);
        }
        else if (roomLink.IsLeader)
        {
            MatchLevelGenerator.Instance.CreateWaves(
                (CombatPowerRange)MatchDifficulty.GetPowerRange(),
                isSurvival: false
            );
            roomLink.SetRoomValue(MatchWaves.Key, new MatchWaves(room.Name, MatchLevelGenerator.Instance.Waves));
        }
        StartIfReady();
    }

    void StartIfReady()
    {
        if (isStarted || roomLink.Players.Count < PlayerCount)
            return;
        bool isEveryoneReady = roomLink.Players.All(static player => player.Values.ContainsKey(MatchValueKeys.Ready));
        if (!isEveryoneReady)
            return;
        isStarted = true;
        LevelManager.Instance.StartEndless();
        Started.Raise();
    }

    void LoadBattle(MatchWaves level)
    {
        if (isLoading)
            return;
        isLoading = true;
        int powerRange = MatchDifficulty.GetPowerRange();
        // Leagues are numbered from 0, ranges of combat power from 1.
        MatchLevelGenerator.Instance.UseWaves(level.Waves, (CombatPowerRange)powerRange, league: powerRange - 1);
        LoadingOverlay.LoadScene(BattleMode.Coop.LoadingScene);
    }

    public void ReportReady() => roomLink.SetOwnValue(MatchValueKeys.Ready, true);

    public void SendPosition(CoopShipState state) => roomLink.SetOwnValue(CoopShipState.Key, state);

    public void Leave()
    {
        roomLink.Leave();
        GameObject.Destroy();
        LoadingOverlay.LoadScene(BattleMode.Coop.ExitScene);
    }
}
