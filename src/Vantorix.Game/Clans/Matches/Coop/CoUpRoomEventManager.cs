using System.Text.Json;

namespace Vantorix.Game;

/// <summary>The position and the look of a ship.</summary>
public sealed record CoopPlace(float x, float y, int ship, int skin)
{
    public const string Key = "place";
}

/// <summary>
/// The room of a co-op battle, from matchmaking until the player leaves. The server only relays messages and referees
/// nothing.
/// </summary>
public sealed class CoUpRoomEventManager : Component
{
    const int Seats = 2;
    const int Lives = 3;

    static CoUpRoomEventManager? current;

    public static CoUpRoomEventManager? Current => current.IsAlive() ? current : null;

    /// <summary>Raised when both players are ready, so that their waves start at the same moment.</summary>
    public readonly Signal Started = new();

    readonly RoomLink link = new();
    bool isLoading;
    bool isStarted;

    public RoomPlayer? Friend => link.Players.FirstOrDefault(player => player != link.Me);

    /// <summary>Null until the friend has reported it.</summary>
    public CoopPlace? FriendState =>
        Friend is { isHere: true } friend ? Read<CoopPlace>(friend.values, CoopPlace.Key) : null;

    public static void StartMatchmaking()
    {
        Current?.GameObject.DestroyNow();
        GameObject owner = new("CoUp");
        owner.Persist();
        current = owner.Add<CoUpRoomEventManager>();
        current.link.Search([(int)PVPType.PvPCoUp], Seats);
    }

    protected override void Wake()
    {
        link.Entered.Add(LoadOrCreateLevel);
        link.ValuesChanged.Add(_ => LoadOrCreateLevel());
        link.PlayersChanged.Add(LoadOrCreateLevel);
        link.ConnectionLost.Add(Leave);
        link.Refused.Add(Leave);
        link.Left.Add(Leave);
    }

    protected override void OnDestroy() => link.Dispose();

    /// <summary>
    /// The player who came first generates the level. If that player disconnects, the other one does.
    /// </summary>
    void LoadOrCreateLevel()
    {
        if (link.Room is not { } room)
            return;
        if (Read<MatchLevel>(room.values, MatchLevel.Key) is { } level)
        {
            Load(level);
        }
        else if (link.IsLeader)
        {
            PvPLevelGenerator.Instance.CreateLevelData((CPRange)RoomManager.CalcCPRange(), isSurvival: false);
            link.ChangeRoom(MatchLevel.Key, new MatchLevel(room.name, PvPLevelGenerator.Instance.Levels));
        }
        StartIfReady();
    }

    void StartIfReady()
    {
        if (isStarted || link.Players.Count < Seats)
            return;
        if (!link.Players.All(static player => player.values.ContainsKey(MatchWords.Ready)))
            return;
        isStarted = true;
        LevelManager.Instance.StartEndless();
        Started.Raise();
    }

    void Load(MatchLevel level)
    {
        if (isLoading)
            return;
        isLoading = true;
        int range = RoomManager.CalcCPRange();
        PvPLevelGenerator.Instance.UseLevels(level.waves, (CPRange)range, range - 1);
        PvPGameManager.playerData = new() { life = Lives };
        WaitScene.LoadScene(BattleMode.Coop.Loading);
    }

    public void ReportReady() => link.ChangeSelf(MatchWords.Ready, true);

    public void SendPosition(CoopPlace place) => link.ChangeSelf(CoopPlace.Key, place);

    public void Leave()
    {
        link.Leave();
        GameObject.Destroy();
        WaitScene.LoadScene(BattleMode.Coop.ExitScene);
    }

    static T? Read<T>(IReadOnlyDictionary<string, JsonElement> values, string key)
        where T : class => values.TryGetValue(key, out JsonElement value) ? value.Deserialize<T>() : null;
}
