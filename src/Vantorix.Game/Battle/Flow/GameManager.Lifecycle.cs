namespace Vantorix.Game;

public partial class GameManager
{
    const float OutroAt = 2.8f, WinAt = 4.2f;

    public bool checkDelay, isGameEnded;

    /// <summary>Seconds spent in WaitWin.</summary>
    float sec;

    bool _checkGameOver;

    public bool checkGameOver
    {
        get => _checkGameOver;
        set => _checkGameOver = value;
    }

    protected override void Start()
    {
        goldMake = goldBossMake = 0;
        countSave = 0;
        checkGameOver = false;
        timeGameOver = 0;
        state = State.StartGame;
        LoadLevel();
    }

    protected override void Update()
    {
        if (checkGameOver)
        {
            if (!isGameEnded)
                EndGame();
            isGameEnded = true;
            timeGameOver += Time.Delta;
        }
        switch (state)
        {
            case State.StartGame:
                state = State.Playing;
                break;
            case State.WaitWin:
                WaitForWin();
                break;
            case State.GameOver:
                GameOver();
                break;
        }
        if (state == State.Playing)
            playTime += Time.Delta;
    }

    void WaitForWin()
    {
        sec += Time.Delta;
        if (sec >= OutroAt && countMove == 2)
            countMove = 3;
        if (sec < WinAt)
            return;
        state = State.Win;
        Win();
        sec = 0;
    }

    protected override void OnDisable()
    {
        aliveEnemies.Clear();
        aliveStones.Clear();
        WaveCount.Clear();
    }
}
