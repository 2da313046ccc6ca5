using System.Diagnostics;
using System.Threading.Channels;

namespace Vantorix.Server;

/// <summary>
/// Everything that reads or changes state takes its turn here, one after the other, so that no feature needs a lock.
/// What waits is done in one transaction, and nobody is answered before that is on the disk. Who fails takes back only
/// his own changes.
/// </summary>
public sealed class Turns : IDisposable
{
    const int LongestBatch = 500;

    /// <summary>Until a disk that has refused everything is asked again.</summary>
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(1);

    /// <summary>Who is done need not wait for the slow ones behind him.</summary>
    static readonly TimeSpan LongestWait = TimeSpan.FromMilliseconds(10);

    readonly Store store;
    readonly Channel<Turn> waiting = Channel.CreateUnbounded<Turn>(new() { SingleReader = true });
    readonly Thread thread;
    readonly List<Action> afterwards = [];
    volatile bool isEnding;

    sealed record Turn(Func<object?> Work, TaskCompletionSource<object?> Answer);

    readonly ServerLog log;

    public Turns(Store store, ServerLog log)
    {
        (this.store, this.log) = (store, log);
        thread = new Thread(Work) { Name = "Turns" };
        thread.Start();
    }

    public async Task<T> Take<T>(Func<T> work)
    {
        Turn turn = new(() => work(), new(TaskCreationOptions.RunContinuationsAsynchronously));
        if (!waiting.Writer.TryWrite(turn))
            throw new OperationCanceledException("The server ends.");
        return (T)(await turn.Answer.Task.ConfigureAwait(false))!;
    }

    public Task Take(Action work) => Take<object?>(() =>
    {
        work();
        return null;
    });

    /// <summary>Done when the changes of this turn are on the disk, and not at all if it fails.</summary>
    public void Afterwards(Action action)
    {
        if (Thread.CurrentThread == thread)
            afterwards.Add(action);
        else
            action();
    }

    /// <summary>For what happens by itself. Whoever wants it again asks again.</summary>
    public void Later(TimeSpan delay, Action work) => _ = Wait(delay, work);

    async Task Wait(TimeSpan delay, Action work)
    {
        await Task.Delay(delay).ConfigureAwait(false);
        try
        {
            await Take(work).ConfigureAwait(false);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            log.Write($"work of the clock failed: {error}");
        }
    }

    void Work()
    {
        List<(Turn Turn, object? Result, Exception? Error)> done = [];
        while (waiting.Reader.WaitToReadAsync().AsTask().GetAwaiter().GetResult())
        {
            done.Clear();
            Exception? failure = null;
            try
            {
                store.Do("BEGIN IMMEDIATE");
                long begun = Stopwatch.GetTimestamp();
                while (done.Count < LongestBatch && Stopwatch.GetElapsedTime(begun) < LongestWait && waiting.Reader.TryRead(out Turn? turn))
                {
                    // Who meets a full disk hears of it with all others.
                    done.Add((turn, null, null));
                    done[^1] = Do(turn);
                }
                store.Do("COMMIT");
            }
            catch (Exception error)
            {
                failure = error;
                TakeBack();
                afterwards.Clear();
                if (done.Count == 0)
                {
                    log.Write($"nothing can be changed: {error.Message}");
                    Thread.Sleep(Pause);
                    // The disk may be back for whoever waits, but the end waits for no disk.
                    while (isEnding && waiting.Reader.TryRead(out Turn? turn))
                        done.Add((turn, null, null));
                }
            }
            foreach (Action action in afterwards)
                action();
            afterwards.Clear();
            foreach ((Turn turn, object? result, Exception? error) in done)
            {
                if ((failure ?? error) is { } reason)
                    turn.Answer.SetException(reason);
                else
                    turn.Answer.SetResult(result);
            }
        }
    }

    (Turn, object?, Exception?) Do(Turn turn)
    {
        int before = afterwards.Count;
        store.Do("SAVEPOINT turn");
        try
        {
            object? result = turn.Work();
            store.Do("RELEASE turn");
            return (turn, result, null);
        }
        // A full disk takes back the whole batch by itself.
        catch (Exception error) when (store.IsInTransaction)
        {
            afterwards.RemoveRange(before, afterwards.Count - before);
            store.Do("ROLLBACK TO turn");
            store.Do("RELEASE turn");
            return (turn, null, error);
        }
    }

    /// <summary>The disk is full or gone: the next batch tries again.</summary>
    void TakeBack()
    {
        try
        {
            store.Do("ROLLBACK");
        }
        catch (Microsoft.Data.Sqlite.SqliteException)
        {
            // There was nothing left to take back.
        }
    }

    public void Dispose()
    {
        waiting.Writer.TryComplete();
        isEnding = true;
        thread.Join();
    }
}
