using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

// The score, the combo that multiplies it, and the enemies and bombs that come out of holes.
public partial class WhackGame
{
    public int Score;
    public int Combo;
    public int ComboLevel;
    public int CombosPerLevel = 5;
    public float[] ScoreFactorByComboLevel = [1, 1.5f, 2, 2.5f, 3, 4.5f, 5];

    /// <summary>Seconds after which a combo ends if nothing is collected.</summary>
    public float ComboSeconds = 3.5f;
    public WorldText ScoreText = null!;
    public WorldText ComboText = null!;
    public ProgressBar ComboTimeBar = null!;
    public ParticleSystem? CollectEffect;
    public ParticleSystem? ComboEndEffect;
    public string CollectSound = "coin";
    public string ComboEndSound = "error";
    public string EnemyWarningSound = "warning";
    public Color GainColor = Color.FromHex("#7CFF7A");
    public Color LossColor = Color.FromHex("#FF5A50");
    public string PointsTextTemplate = "Bosses/Common/FloatUpText";
    public string CoinTemplate = "Bosses/Common/HomingCoin";
    public Transform CoinTarget = null!;
    public string[] EnemyTemplates = ["Bosses/Common/Larva"];
    public string[] BombTemplates = ["Bosses/Common/Mine"];

    /// <summary>Marks for a moment where an enemy will appear.</summary>
    public GameObject EnemyWarning = null!;
    public float EnemyWarningSeconds = 1;

    float comboSecondsLeft = -1;

    void UpdateComboTimer()
    {
        if (comboSecondsLeft <= 0)
            return;
        comboSecondsLeft -= Time.Delta / DurationFactor;
        ComboTimeBar.Progress = comboSecondsLeft / ComboSeconds;
        if (comboSecondsLeft <= 0)
            EndCombo(null);
    }

    /// <summary>Adds points, multiplied by the combo. Negative points are subtracted and end the combo.</summary>
    public void AddScore(int basePoints, Vector2 fromPos)
    {
        if (basePoints == 0)
            return;
        if (basePoints < 0)
        {
            Score = Math.Max(0, Score + basePoints);
            EndCombo(fromPos);
            ShowPoints(basePoints, fromPos);
            return;
        }
        int points = (int)MathF.Round(ScoreFactorByComboLevel[ComboLevel] * basePoints);
        Score += points;
        ExtendCombo();
        PlayEffectAt(CollectEffect, fromPos);
        SoundManager.Instance.PlayEffect(CollectSound);
        int coinCount = Math.Clamp(points / 2, 1, 100);
        for (int i = 0; i < coinCount; i++)
            Pools.Spawn<HomingCoin>(CoinTemplate, fromPos).Target = CoinTarget;
        ShowPoints(points, fromPos);
    }

    void ShowPoints(int points, Vector2 position)
    {
        RisingText text = Pools.Spawn<RisingText>(PointsTextTemplate, position);
        text.RiseAndFade(
            points.ToString("+0;-0", CultureInfo.InvariantCulture),
            points > 0 ? GainColor : LossColor,
            2,
            1
        );
    }

    public void ExtendCombo()
    {
        comboSecondsLeft = ComboSeconds;
        Combo++;
        ComboLevel = Math.Clamp(Combo / CombosPerLevel, 0, ScoreFactorByComboLevel.Length - 1);
        DisplayScore();
    }

    /// <summary>
    /// Ends the combo. <paramref name="pos"/> is where the effect is shown; null if the combo has only timed out.
    /// </summary>
    public void EndCombo(Vector2? pos)
    {
        bool hadCombo = Combo > 0;
        Combo = 0;
        ComboLevel = 0;
        comboSecondsLeft = -1;
        ComboTimeBar.Progress = 0;
        DisplayScore();
        if (pos is { } position)
            PlayEffectAt(ComboEndEffect, position);
        if (hadCombo && IsGameStarted)
            SoundManager.Instance.PlayEffect(ComboEndSound);
    }

    public void DisplayScore()
    {
        ScoreText.Value = Number(Score);
        ComboText.GameObject.SetActive(Combo > 0);
        ComboTimeBar.GameObject.SetActive(Combo > 0);
        string rate = Number(ScoreFactorByComboLevel[ComboLevel], "F1");
        ComboText.Value = Combo == 0 ? "" : Localize("boss_whack_combo", Combo, rate);
    }

    static void PlayEffectAt(ParticleSystem? effect, Vector2 position)
    {
        if (effect == null)
            return;
        effect.Transform.Position = position;
        effect.Play();
    }

    public void StartSpawningEnemy(Vector2 pos) => StartRoutine(WarnThenSpawnEnemy(pos));

    IEnumerator WarnThenSpawnEnemy(Vector2 pos)
    {
        EnemyWarning.Transform.Position = pos;
        EnemyWarning.SetActive(true);
        SoundManager.Instance.PlayEffect(EnemyWarningSound);
        yield return Wait.Seconds(EnemyWarningSeconds);
        EnemyWarning.SetActive(false);
        if (Pools.Spawn(GameRandom.Pick(EnemyTemplates), pos).Get<Enemy>() is { MaxHp: > 0 } enemy)
            enemy.ProtectedHp = enemy.MaxHp;
    }

    public void SpawnBomb(Vector2 pos) => Pools.Spawn(GameRandom.Pick(BombTemplates), pos);
}
