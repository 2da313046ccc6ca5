/*
 * Keeps the score and the combo of the minigame and shows both. A collected item enters through
 * AddScore: a gain is multiplied at the current combo level and then extends the combo, while a
 * loss ends it. Update drives UpdateComboTimer while the game runs, and CancelCombo resets the
 * combo after a timeout, a loss, a missed item or the end of the game. A taken item can also spawn
 * a bomb at once, or an enemy after a warning.
 */
using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

// The score, the combo that multiplies it, and the enemies and bombs that come out of holes.
public partial class MGWhackThemAll
{
    public int score;
    public int combo;
    public int comboLevel;
    public int combosPerLevel = 5;
    /// <summary>
    /// Indexed by comboLevel, so the last entry is the cap. With 5 items per level, a combo of 4
    /// gives 1, 5 gives 1.5, and 30 or more gives 5. It needs at least one entry.
    /// </summary>
    public float[] comboRate = [1, 1.5f, 2, 2.5f, 3, 4.5f, 5];

    /// <summary>Seconds after which a combo ends if nothing is collected.</summary>
    public float comboDecayDur = 3.5f;
    public TextMesh txtScore = null!;
    public TextMesh txtCombo = null!;
    public MGProgressBar progComboDecay = null!;
    public ParticleSystem? psTakeItem;
    public ParticleSystem? psCancelCombo;
    public string acTakeItem = "coin";
    public string acCancelCombo = "error";
    public string acWarnSpawn = "warning";
    public Color cPosText = Color.Hex("#7CFF7A");
    public Color cNegText = Color.Hex("#FF5A50");
    public string floatUpTemplate = "Bosses/Common/FloatUpText";
    public string coinTemplate = "Bosses/Common/HomingCoin";
    public Transform homingCoinTarget = null!;
    public string[] enemyTemplates = ["Bosses/Common/Larva"];
    public string[] bombTemplates = ["Bosses/Common/Mine"];

    /// <summary>Marks for a moment where an enemy will appear.</summary>
    public GameObject psWarnEnemy = null!;
    public float spawnEnemyDelay = 1;

    float comboTimeLeft = -1;

    void UpdateComboTimer()
    {
        if (comboTimeLeft <= 0)
            return;
        // Dividing by durMult drains the combo faster as the game speeds up: at 0.4, the 3.5
        // seconds are over after 1.4.
        comboTimeLeft -= Time.Delta / durMult;
        progComboDecay.progress = comboTimeLeft / comboDecayDur;
        if (comboTimeLeft <= 0)
            CancelCombo(null);
    }

    /// <summary>Adds points, multiplied by the combo. Negative points are subtracted and end the combo.</summary>
    public void AddScore(int basePoints, Vector2 fromPos)
    {
        if (basePoints == 0)
            return;
        if (basePoints < 0)
        {
            // The score stops at zero, so 3 points minus 10 leave 0, though the floating text
            // still says -10.
            score = Math.Max(0, score + basePoints);
            CancelCombo(fromPos);
            ShowPoints(basePoints, fromPos);
            return;
        }
        // The rate is read before AddCombo can raise it, so the fifth item in a row still counts
        // at 1 and the sixth at 1.5. Halves round to the even number: 4.5 becomes 4.
        int points = (int)MathF.Round(comboRate[comboLevel] * basePoints);
        score += points;
        AddCombo();
        PlayAt(psTakeItem, fromPos);
        SoundManager.Instance.PlaySoundFx(acTakeItem);
        int coinCount = Math.Clamp(points / 2, 1, 100);
        for (int i = 0; i < coinCount; i++)
            Pools.Spawn<MGHomingCoin>(coinTemplate, fromPos).target = homingCoinTarget;
        ShowPoints(points, fromPos);
    }

    void ShowPoints(int points, Vector2 position)
    {
        MGFloatUpText text = Pools.Spawn<MGFloatUpText>(floatUpTemplate, position);
        text.Float(points.ToString("+0;-0", CultureInfo.InvariantCulture), points > 0 ? cPosText : cNegText, 2, 1);
    }

    public void AddCombo()
    {
        comboTimeLeft = comboDecayDur;
        combo++;
        comboLevel = Math.Clamp(combo / combosPerLevel, 0, comboRate.Length - 1);
        DisplayScore();
    }

    /// <summary>
    /// Ends the combo. <paramref name="pos"/> is where the effect is shown; null if the combo has only timed out.
    /// </summary>
    public void CancelCombo(Vector2? pos)
    {
        // Read before the reset, so that the sound plays only if a combo was lost. EndGame clears
        // isGameStarted first and thus stays silent.
        bool hadCombo = combo > 0;
        combo = 0;
        comboLevel = 0;
        comboTimeLeft = -1;
        progComboDecay.progress = 0;
        DisplayScore();
        if (pos is { } position)
            PlayAt(psCancelCombo, position);
        if (hadCombo && isGameStarted)
            SoundManager.Instance.PlaySoundFx(acCancelCombo);
    }

    public void DisplayScore()
    {
        txtScore.Value = Number(score);
        txtCombo.GameObject.SetActive(combo > 0);
        progComboDecay.GameObject.SetActive(combo > 0);
        string rate = Number(comboRate[comboLevel], "F1");
        txtCombo.Value = combo == 0 ? "" : Localize("boss_whack_combo", combo, rate);
    }

    static void PlayAt(ParticleSystem? effect, Vector2 position)
    {
        if (effect == null)
            return;
        effect.Transform.Position = position;
        effect.Play();
    }

    /// <summary>
    /// Runs as a routine of this component, so StopAllRoutines in EndGame also cancels an enemy
    /// that is still waiting.
    /// </summary>
    public void SpawnEnemy(Vector2 pos) => StartRoutine(_SpawnEnemy(pos));

    IEnumerator _SpawnEnemy(Vector2 pos)
    {
        psWarnEnemy.Transform.Position = pos;
        psWarnEnemy.SetActive(true);
        SoundManager.Instance.PlaySoundFx(acWarnSpawn);
        yield return Wait.Seconds(spawnEnemyDelay);
        psWarnEnemy.SetActive(false);
        if (Pools.Spawn(Rng.Pick(enemyTemplates), pos).Get<Enemy>() is { maxHp: > 0 } enemy)
            enemy.health = enemy.maxHp;
    }

    public void SpawnBomb(Vector2 pos) => Pools.Spawn(Rng.Pick(bombTemplates), pos);
}
