namespace Pelwick.Platform;

/// <summary>Something done on another thread, for which a routine can wait while the game goes on.</summary>
public sealed class Work<T>(Func<T> work) : IOperation
{
    private readonly Task<T> task = Task.Run(work);

    public bool IsDone => task.IsCompleted;

    /// <summary>An error in the work is thrown here.</summary>
    public T Result => task.GetAwaiter().GetResult();
}
