using System.Globalization;

namespace Vantorix.Game;

/// <summary>A small label with the current level, or with the current wave in endless modes and missions.</summary>
public class LevelController : Component
{
    const float RefreshInterval = 1;

    static readonly Color MissionColor = Color.Hex("#FF9A9A");

    Text mesh = null!;

    protected override void Start()
    {
        mesh = Get<Text>()!;
        InvokeRepeating(nameof(Refresh), 0, RefreshInterval);
    }

    protected override void Update() => mesh.Enabled = !Wallet.IsBattleStopped;

    public void Refresh()
    {
        BattleMode mode = GameManager.Instance?.Mode ?? BattleMode.None;
        bool isMission = mode == BattleMode.Missions;
        if (isMission)
            mesh.Color = MissionColor;
        if (mode.IsEndless || isMission)
        {
            int wave = LevelManager.Instance.countWave;
            // Wait for the first wave, because a run can start at a later one.
            if (wave > 0)
                Show("txt_wave_x", wave.ToString("00", CultureInfo.InvariantCulture));
        }
        else if (mode.Level > 0)
        {
            string key = mode == BattleMode.BossCampaign ? "boss_number" : "txt_level_x";
            Show(key, mode.Level.ToString(CultureInfo.InvariantCulture));
        }
        else
        {
            GameObject.SetActive(false);
        }
    }

    void Show(string key, string number) => mesh.Value = Localize(key, number);
}
