// The engine's services are static: one test class at a time.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
