using System.Diagnostics;
using System.Threading.Channels;

namespace Vantorix.Server;

/// <summary>
/// Runs everything that reads or changes state on a single thread, one turn after another, so that no feature needs a
/// lock. A turn is the work for one request, for example. Waiting turns share one transaction, and none of them is
/// answered before it is on disk. If a turn fails, only its own changes are rolled back.
/// </summary>
public sealed class TurnQueue : IDisposable
{
    const int MaxBatchSize = 500;

    /// <summary>Time to wait after the disk has refused all changes.</summary>
    static readonly TimeSpan DiskRetryDelay = TimeSpan.FromSeconds(1);

    /// <summary>
    /// Longest time to collect turns for one transaction, so that finished turns do not wait for slow ones behind them.
    /// </summary>
    static readonly TimeSpan MaxBatchTime = TimeSpan.FromMilliseconds(10);

    sealed record Turn(Func<object?> Work, TaskCompletionSource<object?> Answer);

    /// <summary>What has become of a turn. Its caller is not told before the transaction is on disk.</summary>
    /// <param name="Error">Null if the turn has not failed.</param>
    readonly record struct Outcome(Turn Turn, object? Result = null, Exception? Error = null);

    readonly Store store;
    readonly ServerLog log;
    readonly Channel<Turn> waiting = Channel.CreateUnbounded<Turn>(new() { SingleReader = true });
    readonly Thread thread;

    /// <summary>What the turns of the current transaction want to do once it is on disk.</summary>
    readonly List<Action> afterCommit = [];
    volatile bool isEnding;

    public TurnQueue(Store store, ServerLog log)
    {
        this.store = store;
        this.log = log;
        thread = new Thread(ProcessTurns) { Name = "Turns" };
        thread.Start();
    }

    /// <summary>Runs work in a turn of its own, and returns its result once all changes are on disk.</summary>
    public async Task<T> Run<T>(Func<T> work)
    {
        Turn turn = new(() => work(), new(TaskCreationOptions.RunContinuationsAsynchronously));
        if (!waiting.Writer.TryWrite(turn))
            throw new OperationCanceledException("The server is shutting down.");
        return (T)(await turn.Answer.Task.ConfigureAwait(false))!;
    }

    public Task Run(Action work) =>
        Run<object?>(() =>
        {
            work();
            return null;
        });

    /// <summary>Runs an action once the changes of this turn are on disk, or not at all if the turn fails.</summary>
    public void RunAfterCommit(Action action)
    {
        if (Thread.CurrentThread == thread)
            afterCommit.Add(action);
        else
            action();
    }

    /// <summary>Runs work once, in a turn of its own, after a delay. To repeat it, schedule it again.</summary>
    public void RunLater(TimeSpan delay, Action work) => _ = RunAfterDelay(delay, work);

    async Task RunAfterDelay(TimeSpan delay, Action work)
    {
        await Task.Delay(delay, Machine.Time).ConfigureAwait(false);
        try
        {
            await Run(work).ConfigureAwait(false);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            log.Write($"A scheduled task failed: {error}");
        }
    }

    void ProcessTurns()
    {
        List<Outcome> outcomes = [];
        while (waiting.Reader.WaitToReadAsync().AsTask().GetAwaiter().GetResult())
        {
            outcomes.Clear();
            Exception? transactionError = null;
            try
            {
                RunBatch(outcomes);
            }
            catch (Exception error)
            {
                transactionError = error;
                RollBack();
                afterCommit.Clear();
                bool hasRunTurns = outcomes.Count > 0;
                if (!hasRunTurns)
                    WaitForDisk(error);
                // The disk may recover, so the turns keep waiting, unless the server is shutting down.
                if (!hasRunTurns && isEnding)
                    TakeAllWaitingTurns(outcomes);
            }
            foreach (Action action in afterCommit)
                action();
            afterCommit.Clear();
            AnswerCallers(outcomes, transactionError);
        }
    }

    /// <summary>Tells the callers what has become of their turns.</summary>
    /// <param name="transactionError">
    /// Error of the whole transaction. If there is one, all its turns have failed.
    /// </param>
    static void AnswerCallers(List<Outcome> outcomes, Exception? transactionError)
    {
        foreach ((Turn turn, object? result, Exception? error) in outcomes)
        {
            Exception? reason = transactionError ?? error;
            if (reason != null)
                turn.Answer.SetException(reason);
            else
                turn.Answer.SetResult(result);
        }
    }

    /// <summary>Runs waiting turns in one transaction, and adds their outcomes to the list.</summary>
    void RunBatch(List<Outcome> outcomes)
    {
        store.Execute("BEGIN IMMEDIATE");
        long startTime = Stopwatch.GetTimestamp();
        while (
            outcomes.Count < MaxBatchSize
            && Stopwatch.GetElapsedTime(startTime) < MaxBatchTime
            && waiting.Reader.TryRead(out Turn? turn)
        )
        {
            // Add the turn before it runs. If the disk is full, this throws, and the turn must be answered like all
            // others.
            outcomes.Add(new(turn));
            outcomes[^1] = RunTurn(turn);
        }
        store.Execute("COMMIT");
    }

    /// <summary>Waits before the next attempt to write.</summary>
    void WaitForDisk(Exception error)
    {
        log.Write(
            $"Cannot write to the database: {error.Message} Check whether the disk is full. Players have to wait until this works again."
        );
        Thread.Sleep(DiskRetryDelay);
    }

    /// <summary>
    /// Takes the waiting turns without running them, so that their callers learn that they have failed.
    /// </summary>
    void TakeAllWaitingTurns(List<Outcome> failed)
    {
        while (waiting.Reader.TryRead(out Turn? turn))
            failed.Add(new(turn));
    }

    /// <summary>
    /// Runs a turn. If it fails, its changes are rolled back, and what it has planned for afterwards is dropped.
    /// </summary>
    Outcome RunTurn(Turn turn)
    {
        int earlierActions = afterCommit.Count;
        store.Execute("SAVEPOINT turn");
        try
        {
            object? result = turn.Work();
            store.Execute("RELEASE turn");
            return new(turn, result);
        }
        // If the disk is full, SQLite has already rolled back the whole transaction. All its turns then fail.
        catch (Exception error) when (store.IsInTransaction)
        {
            afterCommit.RemoveRange(earlierActions, afterCommit.Count - earlierActions);
            store.Execute("ROLLBACK TO turn");
            store.Execute("RELEASE turn");
            return new(turn, Error: error);
        }
    }

    /// <summary>Rolls back the transaction if the disk is full or missing. The next one tries again.</summary>
    void RollBack()
    {
        try
        {
            store.Execute("ROLLBACK");
        }
        catch (Microsoft.Data.Sqlite.SqliteException)
        {
            // There was nothing to roll back.
        }
    }

    public void Dispose()
    {
        waiting.Writer.TryComplete();
        isEnding = true;
        thread.Join();
    }
}
