using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Brings a new node to the snake. A ring shows where it will arrive; then it drops in, charges up and flies to the end
/// of the body. From then on, its <see cref="SnakeNode"/> moves it. Destroying it before that keeps the snake short.
/// </summary>
public class NewSnakeNode : Component
{
    public Enemy Enemy = null!;
    public SnakeNode Node = null!;
    public SpriteRenderer NodeSprite = null!;
    public GameObject ArrivalWarning = null!;

    /// <summary>Shown one after another while the node charges up.</summary>
    public GameObject[] ChargeLevels = [];
    public float WarningSeconds = 2;
    public float ArrivalSeconds = 0.3f;
    public float ChargeLevelSeconds = 1.2f;
    public float JoinSpeed = 10;
    public string ArrivalSound = "teleport";
    public string ChargeLevelSound = "charge";
    public string JoinSound = "lock";

    /// <summary>The snake that the node joins; null while the node is not in use.</summary>
    Snake? snake;

    public void SendTo(Snake snake, Vector2 target)
    {
        this.snake = snake;
        StartRoutine(ArriveAndJoin(target));
    }

    IEnumerator ArriveAndJoin(Vector2 target)
    {
        ArrivalWarning.SetActive(true);
        for (float secondsLeft = WarningSeconds; secondsLeft > 0; secondsLeft -= Time.Delta)
        {
            ArrivalWarning.Transform.Position = target;
            yield return null;
        }
        ArrivalWarning.SetActive(false);
        PlaySound(ArrivalSound, 1);
        Transform.TweenPosition(target, ArrivalSeconds).Ease(Ease.OutExpo);
        yield return Wait.Seconds(ArrivalSeconds);
        for (int i = 0; i < ChargeLevels.Length; i++)
        {
            ChargeLevels[i].SetActive(true);
            PlaySound(ChargeLevelSound, 0.8f + 0.2f * i);
            yield return Wait.Seconds(ChargeLevelSeconds);
        }
        HideCharge();
        // The last node of the snake is its tail.
        while (snake is { } owner && !StepTowards(owner.Nodes[^1].NextPosition))
            yield return null;
        if (snake == null)
            yield break;
        snake.InsertBeforeTail(Node);
        Node.Flash();
        PlaySound(JoinSound, 0.8f);
    }

    void PlaySound(string sound, float pitch) =>
        SoundManager.Instance.PlayEffect(
            sound,
            volume: 0.8f,
            // Nodes that arrive together make only one sound.
            minGap: 0.5f,
            pitch,
            side: SoundManager.GetSide(Transform.Position)
        );

    /// <summary>Moves towards the target for one frame. Returns whether the node has arrived.</summary>
    bool StepTowards(Vector2 target)
    {
        Vector2 toTarget = target - Transform.Position;
        float distance = toTarget.Length();
        float step = JoinSpeed * Time.Delta;
        if (distance <= step)
            return true;
        Transform.Position += toTarget / distance * step;
        Transform.Rotation = Angles.FromDirection(toTarget) + 90;
        return false;
    }

    void HideCharge() => Array.ForEach(ChargeLevels, static level => level.SetActive(false));

    protected override void OnDisable()
    {
        ArrivalWarning.SetActive(false);
        HideCharge();
        snake?.RemoveNewNode(this);
        snake = null;
    }
}
