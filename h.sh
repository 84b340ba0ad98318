turn () 
{ 
    ( film $1 ${4:-16} 0.08 ) & f=$!;
    for k in $(seq $2);
    do
        drag $([ $3 -gt 0 ] && echo 400 || echo 900) 400 $3 0 25 0.03;
    done;
    wait $f
}
