// The game's state is static, as one process plays one game: tests take turns.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
