using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

// The score, the combo that multiplies it, and the enemies and bombs that come out of holes.
public partial class WhackGame
{
    /// <summary>Number of items in a row after which each item is worth more.</summary>
    const int ItemsPerComboLevel = 5;

    /// <summary>Seconds after which a combo ends if nothing is collected.</summary>
    const float ComboSeconds = 3.5f;
    const float EnemyWarningSeconds = 1;

    static readonly float[] ScoreFactorByComboLevel = [1, 1.5f, 2, 2.5f, 3, 4.5f, 5];
    static readonly Color GainColor = Color.FromHex("#7CFF7A");
    static readonly Color LossColor = Color.FromHex("#FF5A50");

    // Parts of the template.

    public WorldText ScoreText = null!;
    public WorldText ComboText = null!;
    public ProgressBar ComboTimeBar = null!;
    public ParticleSystem? CollectEffect;
    public ParticleSystem? ComboEndEffect;
    public string CollectSound = "coin";
    public string ComboEndSound = "error";
    public string EnemyWarningSound = "warning";
    public string PointsTextTemplate = "Bosses/Common/RisingText";
    public string CoinTemplate = "Bosses/Common/HomingCoin";

    /// <summary>Where the coins of collected items fly.</summary>
    public Transform CoinTarget = null!;

    /// <summary>Marks for a moment where an enemy will appear.</summary>
    public GameObject EnemyWarning = null!;

    // What can come out of a hole. One of the templates is drawn at random.
    public string[] EnemyTemplates = ["Bosses/Common/Larva"];
    public string[] MineTemplates = ["Bosses/Common/Mine"];

    // The state of the game.

    int comboLevel;
    float comboSecondsLeft = -1;

    public int Score { get; private set; }

    /// <summary>Number of items that were collected in a row.</summary>
    public int Combo { get; private set; }

    void UpdateComboTimer()
    {
        if (comboSecondsLeft <= 0)
            return;
        comboSecondsLeft -= Time.Delta / DurationFactor;
        ComboTimeBar.Progress = comboSecondsLeft / ComboSeconds;
        if (comboSecondsLeft <= 0)
            EndCombo(effectPosition: null);
    }

    /// <summary>Adds points, multiplied by the combo. Negative points are subtracted and end the combo.</summary>
    public void AddScore(int basePoints, Vector2 position)
    {
        if (basePoints == 0)
            return;
        if (basePoints < 0)
        {
            Score = Math.Max(0, Score + basePoints);
            EndCombo(position);
            ShowPoints(basePoints, position);
            return;
        }
        int points = (int)MathF.Round(ScoreFactorByComboLevel[comboLevel] * basePoints);
        Score += points;
        ExtendCombo();
        PlayEffectAt(CollectEffect, position);
        SoundManager.Instance.PlayEffect(CollectSound);
        int coinCount = Math.Clamp(points / 2, 1, 100);
        for (int i = 0; i < coinCount; i++)
            Pools.Spawn<HomingCoin>(CoinTemplate, position).Target = CoinTarget;
        ShowPoints(points, position);
    }

    void ShowPoints(int points, Vector2 position)
    {
        RisingText text = Pools.Spawn<RisingText>(PointsTextTemplate, position);
        string pointsWithSign = points.ToString("+0;-0", CultureInfo.InvariantCulture);
        text.RiseAndFade(pointsWithSign, points > 0 ? GainColor : LossColor, seconds: 2, distance: 1);
    }

    void ExtendCombo()
    {
        comboSecondsLeft = ComboSeconds;
        Combo++;
        comboLevel = Math.Clamp(Combo / ItemsPerComboLevel, 0, ScoreFactorByComboLevel.Length - 1);
        DisplayScore();
    }

    /// <summary>
    /// Ends the combo. <paramref name="effectPosition"/> is null if it has only timed out, which needs no effect.
    /// </summary>
    public void EndCombo(Vector2? effectPosition)
    {
        bool hadCombo = Combo > 0;
        Combo = 0;
        comboLevel = 0;
        comboSecondsLeft = -1;
        ComboTimeBar.Progress = 0;
        DisplayScore();
        if (effectPosition is { } position)
            PlayEffectAt(ComboEndEffect, position);
        if (hadCombo && IsGameStarted)
            SoundManager.Instance.PlayEffect(ComboEndSound);
    }

    void DisplayScore()
    {
        ScoreText.Value = FormatNumber(Score);
        ComboText.GameObject.SetActive(Combo > 0);
        ComboTimeBar.GameObject.SetActive(Combo > 0);
        string rate = FormatNumber(ScoreFactorByComboLevel[comboLevel], "F1");
        ComboText.Value = Combo == 0 ? "" : Localize("boss_whack_combo", Combo, rate);
    }

    static void PlayEffectAt(ParticleSystem? effect, Vector2 position)
    {
        if (effect == null)
            return;
        effect.Transform.Position = position;
        effect.Play();
    }

    public void StartSpawningEnemy(Vector2 position) => StartRoutine(WarnThenSpawnEnemy(position));

    IEnumerator WarnThenSpawnEnemy(Vector2 position)
    {
        EnemyWarning.Transform.Position = position;
        EnemyWarning.SetActive(true);
        SoundManager.Instance.PlayEffect(EnemyWarningSound);
        yield return Wait.Seconds(EnemyWarningSeconds);
        EnemyWarning.SetActive(false);
        if (Pools.Spawn(GameRandom.Pick(EnemyTemplates), position).Get<Enemy>() is { MaxHealth: > 0 } enemy)
            enemy.SetHealth(enemy.MaxHealth);
    }

    public void SpawnMine(Vector2 position) => Pools.Spawn(GameRandom.Pick(MineTemplates), position);
}
