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
        GameObject owner = new(nameof(CoopRoom));
        owner.KeepAcrossScenes();
        current = owner.Add<CoopRoom>();
        current.roomLink.Search([(int)MatchKind.Cooperation], PlayerCount);
    }

    protected override void Wake()
    {
        roomLink.Entered.Add(UpdateMatch);
        roomLink.ValuesChanged.Add(_ => UpdateMatch());
        roomLink.PlayersChanged.Add(UpdateMatch);
        roomLink.ConnectionLost.Add(Leave);
        roomLink.Refused.Add(Leave);
        roomLink.Left.Add(Leave);
    }

    protected override void OnDestroy() => roomLink.Dispose();

    /// <summary>
    /// Takes the next step whenever something in the room has changed: a level is created, both games load it, and the
    /// battle starts.
    /// </summary>
    void UpdateMatch()
    {
        if (roomLink.Room is not { } room)
            return;
        if (RoomLink.ReadValue<MatchWaves>(room.Values, MatchWaves.Key) is { } level)
            LoadBattle(level);
        else if (roomLink.IsLeader)
            CreateLevel(room.Name);
        StartIfReady();
    }

    static CombatPowerRange PowerRange => (CombatPowerRange)MatchDifficulty.GetPowerRange();

    /// <summary>
    /// Creates the level for both players. The leader does this: whoever came first, or the other one if that player
    /// has disconnected.
    /// </summary>
    void CreateLevel(string roomName)
    {
        MatchLevelGenerator.Instance.CreateWaves(PowerRange, isSurvival: false);
        roomLink.SetRoomValue(MatchWaves.Key, new MatchWaves(roomName, MatchLevelGenerator.Instance.Waves));
    }

    void LoadBattle(MatchWaves level)
    {
        if (isLoading)
            return;
        isLoading = true;
        CombatPowerRange powerRange = PowerRange;
        // Strength levels count from 0, ranges of combat power from 1.
        int strengthLevel = (int)powerRange - 1;
        MatchLevelGenerator.Instance.UseWaves(level.Waves, powerRange, strengthLevel);
        LoadingOverlay.LoadScene(BattleMode.Coop.LoadingScene);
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

    public void ReportReady() => roomLink.SetOwnValue(MatchValueKeys.Ready, true);

    public void SendPosition(CoopShipState state) => roomLink.SetOwnValue(CoopShipState.Key, state);

    public void Leave()
    {
        roomLink.Leave();
        GameObject.Destroy();
        LoadingOverlay.LoadScene(BattleMode.Coop.ExitScene);
    }
}
