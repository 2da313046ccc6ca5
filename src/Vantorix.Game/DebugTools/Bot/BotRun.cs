namespace Vantorix.Game;

/// <summary>Watches a battle that the bot plays without anybody looking, and ends the process with the result.</summary>
sealed class BotRun : Component
{
    const float Longest = 15 * 60;

    double begun;
    int deaths;
    bool isDown;

    /// <summary>Waves passed and deaths of the battle so far.</summary>
    public int Deaths => deaths;

    public static BotRun Watch()
    {
        GameObject watcher = new("BotRun");
        watcher.Persist();
        return watcher.Add<BotRun>();
    }

    protected override void Wake() => begun = Time.Now;

    protected override void Update()
    {
        if (!GameManager.hasInstance || !Player.instanceExists)
            return;
        if (Player.Instance.isDie != isDown)
        {
            isDown = !isDown;
            deaths += isDown ? 1 : 0;
        }
        if (GameManager.state == GameManager.State.Win)
            End("won");
        else if (GameManager.Instance.isGameEnded)
            End("lost");
        else if (Time.Now - begun > Longest)
            End("stuck");
    }

    void End(string how)
    {
        LevelManager waves = LevelManager.Instance;
        int passed = how == "won" ? waves.waveLength : Math.Max(0, waves.coutWave - 1);
        TimeSpan time = TimeSpan.FromSeconds(GameManager.Instance.timebonus);
        Console.WriteLine($"Level {GameManager.levelScene} {how}: {passed} of {waves.waveLength} waves, {time:m\\:ss}, {deaths} deaths");
        GameStart.HasFailed = how != "won";
        World.Quit();
        GameObject.Destroy();
    }
}
