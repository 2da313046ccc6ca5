/*
 * Fills the public lists from text assets when the component starts. The quest tables are JSON and
 * go through LoadJson, which stops at a bad row and then raises LoadDoneEvent. The beat tables are
 * tab-separated and go through LoadBeats, which keeps the row and puts 0 for a cell it cannot
 * read. Both report bad data to DataErrors. Campaign and endless rates are looked up by row
 * position, so the order of the lines in those tables matters.
 */
using System.Globalization;
using System.Text.Json.Nodes;

namespace Vantorix.Game;

/// <summary>Loads the small tables of quests and of how many players one has beaten.</summary>
public partial class LoadDataJson : Component, IStartupLoad
{
    const string Folder = "01 FendrelJson/";

    public static LoadDataJson? instance;

    /// <summary>Once for each of the two quest tables, whether it could be read or not.</summary>
    public Signal LoadDoneEvent { get; } = new();

    public List<DailyQuest> listDailyQuest = [];
    public List<BattlePass> listBattlePass = [];
    public List<PVPBeat> listPVPBeat = [];
    public List<EndlessBeat> listEndlessBeat = [];
    public List<CampaignBeat> listCampaignBeat = [];

    protected override void Start()
    {
        // The newest component wins; an older one that is still alive goes with its whole game
        // object.
        if (instance.IsAlive())
            instance.GameObject.Destroy();
        instance = this;
        Transform.SetParent(null);
        GameObject.Persist();
        LoadDataDailyQuest();
        LoadDataBattlePass();
        LoadDataPVPBeat();
        LoadDataEndlessBeat();
        LoadDataCampaignBeat();
    }

    public static JsonNode? loadData(string fileName) => Assets.Text(fileName) is { } text ? JsonNode.Parse(text) : null;

    /// <summary>
    /// The argument assigns the new list to the field before any row is read. So the rows before a
    /// bad one stay visible, and loading again does not double them.
    /// </summary>
    public void LoadDataDailyQuest() => LoadJson("DailyQuest", listDailyQuest = [], static row => new DailyQuest
    {
        id = row["id"].ToInt(),
        name = row["name"]!.ToString(),
        reward = row["reward"].ToInt(),
        require = row["require"].ToInt(),
        go = row["go"].ToInt(),
    });

    public void LoadDataBattlePass()
    {
        LoadJson("BattlePass", listBattlePass = [], static row => new BattlePass
        {
            id = row["id"].ToInt(),
            name = row["name"]!.ToString(),
            require = row["require"].ToInt(),
            reward = row["reward"].ToInt(),
            typeReward = row["typeReward"].ToInt(),
            rewardPass = row["rewardPass"].ToInt(),
            typeRewardPass = row["typeRewardPass"].ToInt(),
        });
        Log.Info("listBattlePass:" + listBattlePass.Count);
    }

    /// <summary>A bad row ends the table; the rows before it stay, and the boot goes on.</summary>
    void LoadJson<T>(string table, List<T> rows, Func<JsonNode, T> read)
    {
        try
        {
            // A missing file gives null here, and the exception that follows is reported as row 1.
            foreach (JsonNode? row in loadData(Folder + table)!.AsArray())
                rows.Add(read(row!));
        }
        catch (Exception error)
        {
            // The list holds only the rows that were read: after 4 of them, the bad one is row 5.
            DataErrors.Add($"{Folder}{table}.json: row {rows.Count + 1}: {error.Message}");
        }
        LoadDoneEvent.Raise();
    }

    public void LoadDataPVPBeat() =>
        listPVPBeat = LoadBeats("DataPVPBeat", static c => new PVPBeat { pointStage = (int)c[0], beatRate = c[1] });

    public void LoadDataEndlessBeat() =>
        listEndlessBeat = LoadBeats("DataEndlessBeat", static c => new EndlessBeat { wave = (int)c[0], beatRate = c[1] });

    public void LoadDataCampaignBeat() =>
        listCampaignBeat = LoadBeats("DataCampaignBeat", static c => new CampaignBeat { beatMedium = c[0], beatHard = c[1], beatCrazy = c[2] });

    /// <summary>
    /// TrimEnd removes the last line break, which would otherwise add a row of zeros. The two zeros
    /// at the end make sure that c[1] and c[2] exist: a line with the single cell 5 becomes 5, 0,
    /// 0. A missing file counts as one empty line, which gives an error and one row of zeros.
    /// </summary>
    static List<T> LoadBeats<T>(string table, Func<float[], T> read) =>
        [.. (Assets.Text(Folder + table) ?? "").TrimEnd().Split('\n').Select((line, row) => read([.. line.Split('\t').Select(cell => Number(cell, table, row)), 0, 0]))];

    /// <summary>What is no number counts as none, so that a result can still be shown.</summary>
    static float Number(string cell, string table, int row)
    {
        // TryParse sets the number to 0 when it fails.
        if (!float.TryParse(cell, CultureInfo.InvariantCulture, out float number))
            DataErrors.Add($"{Folder}{table}.tsv:{row + 1}: \"{cell}\" is no number");
        return number;
    }
}
