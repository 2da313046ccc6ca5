namespace Vantorix.Game;

/// <summary>
/// What the frame of a battle asks of its mode: how one gets there, what is flown, what the end pays and where the way leads
/// afterwards. What a mode leaves out is as in the campaign.
/// </summary>
public partial class BattleMode(GamePlayMode id, string scene = "", string loading = "")
{
    public GamePlayMode Id { get; } = id;

    /// <summary>The battle scene, and the loading scene that leads into it.</summary>
    public string Scene { get; } = scene;
    public string Loading { get; } = loading;

    /// <summary>How many fly against each other; 0 for a battle of one player.</summary>
    public int Players { get; init; }
    public bool IsTeam { get; init; }

    /// <summary>Lives are counted, and waves have no end.</summary>
    public bool IsEndless { get; init; }

    /// <summary>Bomb, shield and slow motion can be taken along.</summary>
    public virtual bool HasItems => false;

    /// <summary>How strong its enemies are, where that hangs on the player's strength: from 1.</summary>
    public virtual int Range => RoomManager.CalcCPRange();

    /// <summary>Its bosses last about as long against every ship (<see cref="BossEndurance"/>).</summary>
    public virtual bool MeasuresBosses => false;

    /// <summary>What its enemies wear, where they carry nothing that has colours of its own; none for theirs.</summary>
    public virtual string? Colours => null;

    /// <summary>Enemies of the plain kind, in this mode's make.</summary>
    public virtual string Enemies => "EnemyNew";

    /// <summary>Offers of another life.</summary>
    public virtual int Revives => GameManager.RevivesOfPlayer;

    /// <summary>What the services hear of the battle beside its mode.</summary>
    public virtual object[] Reported => [];

    /// <summary>What stands in its scene beside the usual things.</summary>
    public virtual void Furnish() { }

    /// <summary>Brings the level into the scene.</summary>
    public virtual void Load(GameManager battle) => battle.LoadCampaignLevel();

    /// <summary>Makes the waves, asleep.</summary>
    public virtual void Preload(LevelManager waves) => waves.PreloadCampaign();

    /// <summary>Puts the next wave up.</summary>
    public virtual void Show(LevelManager waves) => waves.ShowAllCampaignWave();

    /// <summary>How many waves there will be, where they are loaded in pieces during the battle.</summary>
    public virtual int WavesInPieces => 0;

    /// <summary>A wave was announced and is due.</summary>
    public virtual void Announced(LevelManager waves) => waves.StartSoon();

    /// <summary>What a win pays and uses up. False for a battle that shows no result.</summary>
    public virtual bool Won(GameManager battle) => battle.WinLevel();

    /// <inheritdoc cref="Won"/>
    public virtual bool Lost(GameManager battle) => battle.LoseLevel();
}
