/*
 * Adds up points and animates the number shown. Points jumps to the new total at once, while a
 * tween feeds Show the values in between.
 */
namespace Vantorix.Game;

/// <summary>The score from kills, in modes that count points.</summary>
public partial class Score : Component
{
    const float CountUpSeconds = 0.35f;

    public Text CaptionText = null!;
    public Text ValueText = null!;

    float shownScore;

    public int Points { get; private set; }

    static bool HasScore => BattleMode.Current.CountsPoints;

    protected override void Start()
    {
        CaptionText.Value = Localize("battle_score");
        ValueText.Value = "0";
        GameObject.SetActive(HasScore);
    }

    public void AddPoints(int points)
    {
        if (!HasScore)
            return;
        Points += points;
        // Without this, two tweens would write the text. With 40 of 100 shown, adding 50 counts
        // from 40 to 150.
        Tweens.StopAll(this);
        Tween.Value(shownScore, Points, CountUpSeconds, Show, this);
    }

    void Show(float value)
    {
        shownScore = value;
        ValueText.Value = FormatNumber((int)MathF.Round(value));
    }
}
