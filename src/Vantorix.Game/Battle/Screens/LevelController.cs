using System.Globalization;

namespace Vantorix.Game;

/// <summary>The small words that tell which level is flown; in a run without end, and in a mission, which wave.</summary>
public class LevelController : Component
{
    const float Every = 1;

    static readonly Color OfMission = Color.Hex("#FF9A9A");

    Text mesh = null!;

    protected override void Start()
    {
        mesh = Get<Text>()!;
        InvokeRepeating(nameof(Refresh), 0, Every);
    }

    protected override void Update() => mesh.Enabled = !Wallet.BattleRests;

    public void Refresh()
    {
        BattleMode mode = GameManager.Instance?.Mode ?? BattleMode.None;
        if (mode == BattleMode.Missions)
            mesh.Color = OfMission;
        if (mode.IsEndless || mode == BattleMode.Missions)
        {
            // A run may go on far out: its first wave tells where.
            if (LevelManager.Instance.countWave is > 0 and var wave)
                Show("txt_wave_x", wave.ToString("00", CultureInfo.InvariantCulture));
        }
        else if (mode.Level > 0)
            Show(mode == BattleMode.Bosses ? "boss_number" : "txt_level_x", mode.Level.ToString(CultureInfo.InvariantCulture));
        else
            GameObject.SetActive(false);
    }

    void Show(string key, string number) => mesh.Value = Say(key, number);
}
