using System.Globalization;

namespace Vantorix.Game;

/// <summary>A small label with the current level, or with the current wave in endless modes and missions.</summary>
public class LevelLabel : Component
{
    const float RefreshInterval = 1;

    static readonly Color MissionColor = Color.FromHex("#FF9A9A");

    Text text = null!;

    protected override void Start()
    {
        text = Get<Text>()!;
        CallRepeatedly(nameof(Refresh), 0, RefreshInterval);
    }

    protected override void Update() => text.Enabled = !Wallet.IsBattleStopped;

    public void Refresh()
    {
        BattleMode mode = BattleMode.Current;
        bool isMission = mode == BattleMode.Missions;
        if (isMission)
            text.Color = MissionColor;
        if (mode.IsEndless || isMission)
        {
            int wave = LevelManager.Instance.WaveNumber;
            // Wait for the first wave, because a run can start at a later one.
            if (wave > 0)
                ShowNumber("txt_wave_x", wave.ToString("00", CultureInfo.InvariantCulture));
        }
        else if (mode.Level > 0)
        {
            string key = mode == BattleMode.BossCampaign ? "boss_number" : "txt_level_x";
            ShowNumber(key, mode.Level.ToString(CultureInfo.InvariantCulture));
        }
        else
        {
            GameObject.SetActive(false);
        }
    }

    void ShowNumber(string key, string number) => text.Value = Localize(key, number);
}
