/*
 * Refreshes a text once per second with the current wave or level, picked by game mode, and
 * deactivates its own object at start when the scene number is zero.
 */
using System.Globalization;

namespace Vantorix.Game;

/// <summary>The small words that tell which level is flown; in a run without end, which wave.</summary>
public class LevelChontroller : Component
{
    const float Every = 1;

    Text mesh = null!;

    protected override void Start()
    {
        mesh = Get<Text>()!;
        if (GameManager.levelScene == 0)
            GameObject.SetActive(false);
        else
            InvokeRepeating(nameof(Refresh), 0, Every);
    }

    public void Refresh()
    {
        GameManager? battle = GameManager.Instance;
        bool isRun = battle is { endless: true };
        // Endless mode wins over the boss campaign, where integer division turns the scene number
        // into a boss number and drops any remainder.
        int number = isRun ? LevelManager.Instance.coutWave : battle is { bossCampaign: true } ? GameManager.levelScene / BossRecord.LevelsEach : GameManager.levelScene;
        mesh.Value = LocalizationManager.Instance.GetLocalizedValue(isRun ? "txt_wave_x" : "txt_level_x", number.ToString(isRun ? "00" : "0", CultureInfo.InvariantCulture));
    }
}
