namespace Vantorix.Game;

/// <summary>The score from kills, which only endless runs, events and tournaments have.</summary>
public partial class Score : Component
{
    const float CountSeconds = 0.35f;

    public Text txtScore = null!;
    public Text mesh = null!;

    float shown;

    public int score { get; private set; }

    static bool HasScore =>
        GameManager.Instance is { endless: true, survival: false } or { isEvent: true } or { isTournament: true };

    protected override void Start()
    {
        txtScore.Value = Localize("title_score");
        mesh.Value = "0";
        GameObject.SetActive(HasScore);
    }

    public void AddPoint(int points)
    {
        score += points;
        Tweens.KillAll(this);
        Tween.Value(shown, score, CountSeconds, Show, this);
    }

    void Show(float value)
    {
        shown = value;
        mesh.Value = Number((int)MathF.Round(value));
    }
}
